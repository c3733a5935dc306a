import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { fillOf } from '../../common/progress/bar/milestoneModels';
import { QuestCenterTab } from '../../common/quests/questCenterRecords';
import { Challenges2BarRegeneratedEvent, QuestCenterProgressReceivedEvent } from '../../common/quests/questEvents';
import { IChallenges2DataProviderReader } from '../../common/quests/questServices';
import { pointsText } from '../pointsText';
import { QuestCenterExceptionHandler } from '../QuestCenterExceptionHandler';
import { QuestCenterInternalBus, QuestCenterRedirectBusEvent } from '../QuestCenterInternalBus';
import { questCenterMiniBingeBar } from './Daily.scene';

class QuestCenterMiniBingeBarUiControl extends ui(SceneUiControlBase, questCenterMiniBingeBar, {
  clicked: 'miniBingeBarBtn',
}) {}

/** A small bar of the points. It leads to the next milestone on the page of the prizes. */
export class QuestCenterMiniBingeBarController extends ViewController<QuestCenterMiniBingeBarUiControl> {
  override readonly handle = handles(
    this,
    on(QuestCenterProgressReceivedEvent, this.showPoints),
    on(Challenges2BarRegeneratedEvent, this.showPoints),
  );
  private readonly provider = inject(IChallenges2DataProviderReader);
  private readonly internalBus = inject(QuestCenterInternalBus);

  constructor() {
    super({ view: QuestCenterMiniBingeBarUiControl, errors: QuestCenterExceptionHandler });
  }

  protected override async onInitializeAsync() {
    this.view.clicked.add(() => {
      const redirect = new QuestCenterRedirectBusEvent(QuestCenterTab.Binge, this.nextMilestonePosition);
      this.internalBus.sendEvent(QuestCenterRedirectBusEvent, redirect);
    }, this);
    this.showPoints();
  }

  /** It counts from 1. */
  private get nextMilestonePosition() {
    const { balance = 0, milestones = [] } = this.provider.milestonesBarModel ?? {};
    return 1 + milestones.findIndex(({ position }) => position > balance);
  }

  private showPoints() {
    const { balance = 0, milestones = [] } = this.provider.milestonesBarModel ?? {};
    const { miniProgress, miniPointsTxt } = this.view.nodes;
    const targets = milestones.map(({ position }) => ({ target: position }));
    miniProgress.numeric.setValues(0, fillOf(balance, targets), 1);
    miniPointsTxt.text = pointsText(balance, targets);
  }
}
