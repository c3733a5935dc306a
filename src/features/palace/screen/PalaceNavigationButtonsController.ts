import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { turnArrow } from '../../common/scene/turnArrow';
import type { IPalaceNavigationCommander } from './PalaceNavigationCommandersController';
import { palaceNavigationButtons } from './PalaceParts.scene';
import { palacePart } from './PalaceScreenPart';

export class PalaceNavigationButtonsUiControl extends ui(SceneUiControlBase, palaceNavigationButtons, {
  upClicked: 'upBtn',
  downClicked: 'downBtn',
}) {
  override initializeComponents() {
    super.initializeComponents();
    turnArrow(this.nodes.upArrow, -90);
    turnArrow(this.nodes.downArrow, 90);
  }
}

export class PalaceNavigationButtonsController
  extends palacePart({ view: PalaceNavigationButtonsUiControl })
  implements IPalaceNavigationCommander
{
  get upScrollRequested() {
    return this.view.upClicked;
  }

  get downScrollRequested() {
    return this.view.downClicked;
  }

  setAvailableDirections(isUpAvailable: boolean, isDownAvailable: boolean) {
    const { upBtn, downBtn } = this.view.nodes;
    upBtn.postStateMachineEvent(isUpAvailable ? 'Up' : 'Dis');
    downBtn.postStateMachineEvent(isDownAvailable ? 'Up' : 'Dis');
  }
}
