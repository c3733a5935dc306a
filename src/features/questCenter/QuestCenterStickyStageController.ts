import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { questCenterStickyStage } from './QuestCenter.scene';
import { QuestCenterExceptionHandler } from './QuestCenterExceptionHandler';

export class QuestCenterStickyStageUiControl extends ui(SceneUiControlBase, questCenterStickyStage, {
  stickyStageClicked: 'stageBtn',
}) {}

/** A picture that covers the Quest Center until it is pressed. */
export class QuestCenterStickyStageController extends ViewController<QuestCenterStickyStageUiControl> {
  constructor() {
    super({ view: QuestCenterStickyStageUiControl, errors: QuestCenterExceptionHandler });
  }

  protected override async onInitializeAsync() {
    this.servePresses(this.view.stickyStageClicked, this.onStickyStageClickedAsync, 'Could not show the Quest Center');
  }

  private async onStickyStageClickedAsync() {
    await this.view.stageStates_Hide_Async(this.disposeToken);
    this.view.rootNode.visible = false;
  }
}
