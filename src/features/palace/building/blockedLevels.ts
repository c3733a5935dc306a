import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PalaceLevelType } from '../data/palaceTypes';
import { palaceBlocker, palaceUnderConstruction } from './PalaceBuilding.scene';
import { PalaceLevelControllerBase } from './PalaceLevelControllerBase';

export class PalaceBlockerLevelContentUiControl extends ui(SceneUiControlBase, palaceBlocker) {}
export class PalaceUnderConstructionLevelContentUiControl extends ui(SceneUiControlBase, palaceUnderConstruction) {}

/** The roof, or the garden. */
export class PalaceBlockerLevelController extends PalaceLevelControllerBase<PalaceBlockerLevelContentUiControl> {
  constructor(level: number) {
    super({ view: PalaceBlockerLevelContentUiControl }, level, PalaceLevelType.Blocker);
  }

  protected override async createUiControlAsync() {
    const side = this.sectionLevel > 0 ? 'top' : 'bottom';
    const place = { parent: this.canvas, token: this.disposeToken };
    const view = await this.controls.createAndInitializeAsync(PalaceBlockerLevelContentUiControl, place, side);
    view.nodes.side.postStateMachineEvent(side);
    return view;
  }
}

export class PalaceUnderConstructionLevelController extends PalaceLevelControllerBase<PalaceUnderConstructionLevelContentUiControl> {
  constructor(level: number) {
    super({ view: PalaceUnderConstructionLevelContentUiControl }, level, PalaceLevelType.UnderConstruction);
  }
}
