export class BombStrikeState {
  regularBombs = 0;
  purchasedBombs = 0;
  bombCapacity = 0;
  gameTime = 0;
  doubleBombsTime = 0;
}

export class BombStrikeBoosters {
  megaBombs = 0;
  freezes = 0;
  freezeDuration = 0;
}

export class BombsBalance {
  regularBombs = 0;
  purchasedBombs = 0;
  bombCapacity = 0;
  bombsAdded = 0;
}
