/** Asks the board to charge the next pick. */
export class MemoryBoardGameRequestFillAnimEvent {
  constructor(readonly fromWalkthrough = false) {}
}

/** Lets the cards of a new board grow. */
export class MemoryBoardGameGrowEvent {}
