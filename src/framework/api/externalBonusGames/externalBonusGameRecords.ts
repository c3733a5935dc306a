import { json, list, string } from '#core/records/fields';

// Each game knows the form of its own items and information.

export class ExternalBonusGameCombinationDto {
  combinationId = 0;
  features = json();
  rewards = json();
  complete = false;
  info = json();
}

export class ExternalBonusGameStateDto {
  gameId = string();
  items = list(json.any);
  combinations = list(ExternalBonusGameCombinationDto);
  info = json();
}

export class ExternalBonusGameRoundDto {
  selectedItems = list(json.any);
  combinations = list(ExternalBonusGameCombinationDto);
  gameOver = false;
  info = json();
  roundId = 0;
}
