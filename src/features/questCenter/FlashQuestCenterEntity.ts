import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { QuestCenterTab } from '../common/quests/questCenterRecords';
import { questCenterFlashPage } from './QuestCenter.scene';
import { QuestCenterEntity } from './QuestCenterEntity';

export class QuestCenterFlashPageUiControl extends ui(SceneUiControlBase, questCenterFlashPage) {}

/** Its quests end with the day, and nothing follows them. */
export class FlashQuestCenterEntity extends QuestCenterEntity<QuestCenterFlashPageUiControl> {
  readonly centerTabType = QuestCenterTab.Flash;
  override readonly closeWhenTimerExpires = true;

  constructor() {
    super(QuestCenterFlashPageUiControl);
  }

  get expirationDate() {
    return this.provider.quests?.dailyExpirationDate;
  }
}
