import { ViewController } from '#app/ui/controllers/ViewController';
import { Signal } from '#core/signals/Signal';
import {
  Challenges2QuestType,
  type QuestModel,
  QuestModelExtensions,
  type QuestTarget,
} from '../../common/quests/questModels';
import { Challenges2IndicatorErrorHandler } from '../questErrors';
import { QuestProgressUiControl } from './Challenges2IndicatorUiControl';

/** Shows how far one quest has come, in its row below the indicator. */
export class QuestProgressController extends ViewController<QuestProgressUiControl> {
  readonly click = new Signal<[type: Challenges2QuestType]>();
  private type = Challenges2QuestType.Unknown;

  constructor() {
    super({ view: QuestProgressUiControl, errors: Challenges2IndicatorErrorHandler });
  }

  setNewType(type: Challenges2QuestType) {
    this.type = type;
    this.view.setType(type);
  }

  async setStatusStateAsync(quest: QuestModel | undefined) {
    if (!quest) return this.view.visibleStates_Hide();
    this.setNewType(quest.questType);
    this.view.setTarget(quest.target);
    if (QuestModelExtensions.isCollected(quest)) this.setStatusDone();
    else this.view.doneStates_Hide();
    return this.view.visibleStates_Show();
  }

  async resetProgressAsync(target: QuestTarget) {
    this.view.setTarget(target);
    this.view.doneStates_Hide();
  }

  setStatusDone() {
    this.view.doneStates_Done();
  }

  protected override async onInitializeAsync() {
    this.view.clicked.add(() => this.click.emit(this.type), this);
  }
}
