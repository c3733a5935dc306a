import { enumOf, list, string } from '#core/records/fields';
import { ApiRequestCheat, ApiRequestCheatTools } from '#framework/enums/ApiRequestCheat';

/** One saved cheat. */
export class CheatConfigDto {
  /** The icons, reel by reel. */
  viewReels = list(list.of(Number), []);
  type = enumOf(ApiRequestCheatTools, ApiRequestCheat.NoCheat);
  name = string();
}

export class CheatIconInfo {
  constructor(
    public drawIndex = 0,
    public row = 0,
    public column = 0,
  ) {}
}

/** The cheat panel has opened or closed. */
export class ReelsEventsCustomCheat {
  constructor(
    readonly isActive: boolean,
    readonly cheatReels: readonly (readonly number[])[],
  ) {}
}

/** The cheats that the panel edits; one of them is active. */
export class CheatConfigurations {
  activeIndex = 0;

  constructor(readonly allConfigs: CheatConfigDto[]) {}

  get activeViewReels() {
    return this.allConfigs[this.activeIndex]!.viewReels;
  }

  changeValue({ drawIndex, row, column }: CheatIconInfo) {
    this.activeViewReels[column]![row] = drawIndex;
  }
}
