/*
 * Reports to analytics the merges and outputs counted since the last report, and remembers the
 * reported totals so that nothing is sent twice.
 */
#include "game/board/view/MergeController.h"

#include "game/shell/services/AnalyticsUtil.h"

namespace tansy {

COMPONENT(MergeController)

void MergeController::CommitByQuitGame() {
  const auto commit = [](const char* action, int32_t& reported, int32_t counted) {
    // With 9 reported and 12 counted, sends 3. A second call then sends nothing.
    if (reported >= counted) return;
    AnalyticsUtil::recordCoreAction(action, counted - reported);
    AnalyticsUtil::commitCoreAction(action);
    reported = counted;
  };
  commit("merge", lastMergeNum, mergeNum);
  commit("click", lastProduceNum, produceNum);
}

}  // namespace tansy
