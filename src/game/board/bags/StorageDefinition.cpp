/*
 * Holds the prices of extra bag slots and derives the bag's size limit from the table's length, so
 * the keys must continue from 6 without gaps.
 */
#include "game/board/bags/StorageDefinition.h"

namespace tansy {

const OrderedMap<int32_t, int32_t> StorageDefinition::TotalDefinitionsDict = {
    {6, 10},   {7, 20},   {8, 30},   {9, 40},   {10, 50},  {11, 70},  {12, 70},  {13, 70},  {14, 70},
    {15, 70},  {16, 100}, {17, 100}, {18, 100}, {19, 100}, {20, 100}, {21, 150}, {22, 150}, {23, 150},
    {24, 150}, {25, 150}, {26, 200}, {27, 200}, {28, 200}, {29, 200}, {30, 200},
};

void StorageDefinition::Init() { *MaxGridNum = MostGrids(); }

int32_t StorageDefinition::MostGrids() {
  // With 25 priced slots and 5 free ones, the limit is 30.
  return static_cast<int32_t>(TotalDefinitionsDict.Count()) + FreeGridNum;
}

}  // namespace tansy
