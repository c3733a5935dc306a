import { DisposableStore } from '#core/DisposableStore';
import { Signal } from '#core/signals/Signal';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { ScaleAction } from '#engine/scene/actions/transformActions';
import { Countdown } from '#engine/scene/timers/Countdown';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { IconIndex } from '../../reels/data/cells';
import { StickyWildEntityManager } from '../../reels/icons/StickyWildEntityManager';
import { flyAction } from '../bonus/flights';
import { ProgressMeterView } from '../progress/ProgressMeterView';
import { requiredNode } from '../requiredNode';
import type { EnabledPeriodTimer } from '../timers/EnabledPeriodTimer';
import { PuzzleProgressFeatureEventsActivated, PuzzleProgressFeatureStatus as Status } from './puzzleActivation';

const stepDuration = 512;
const minScale = 0.6;
const maxScale = 1.1;

/** The meter of `puzzlePanel`, with its countdown and its two buttons. */
export class PuzzleProgressFeatureView extends ProgressMeterView {
  readonly openMapClicked = new Signal();
  featureEngineIndex = 0;
  /** The coins that the last piece brings. */
  prize = 0;
  private root!: ControlNode;
  private openMapButton!: ButtonNode;
  private playButton!: ButtonNode;
  private readonly shown = new DisposableStore();

  override initialize() {
    super.initialize();
    this.root = requiredNode(this.environment.gameScene, ControlNode, 'puzzle_panel');
    this.openMapButton = requiredNode(this.root, ButtonNode, 'btn_open_map');
    this.playButton = requiredNode(this.root, ButtonNode, 'btn_lets_play');
  }

  showFeature() {
    const activate = () => this.environment.eventAggregator.sendMessage(new PuzzleProgressFeatureEventsActivated());
    this.shown.add(this.openMapButton.clicked.add(() => this.openMapClicked.emit(), this));
    this.shown.add(this.playButton.clicked.add(activate, this));
    this.root.postStateMachineEvent('active');
  }

  initializeTimer(timing: Pick<EnabledPeriodTimer, 'startDateTime' | 'end'>) {
    const text = requiredNode(this.root, TextRendererNode, 'puzzle_timer_txt');
    const show = (milliseconds: number) => (text.text = TypeExtensions.toTimeWithTotalHoursString(milliseconds));
    const remaining = () => timing.startDateTime.getTime() - Date.now();
    this.shown.add(new Countdown(remaining, show, () => timing.end(), this.environment.game.framePulse));
  }

  override getFlyBallAction(icon: IconIndex, ball: ControlNode) {
    return new SequenceInterval([
      ...this.getAppearActions(icon, ball),
      new ScaleAction(ball, stepDuration, minScale, maxScale),
      new ScaleAction(ball, stepDuration, maxScale, minScale),
      flyAction(ball, this.openMapButton.getWorldCenterPosition(), stepDuration),
      new FuncIntervalAction(() => ball.postStateMachineEvent('default')),
    ]);
  }

  protected override textOf(value: number, size: number) {
    const isWon = this.prize > 0 && value >= size;
    return isWon ? `+${TypeExtensions.toCommaSeparatedString(this.prize)}` : super.textOf(value, size);
  }

  enableFeatureActivation(isEnabled: boolean, status: Status) {
    if (status === Status.Deactivated) {
      this.playButton.postStateMachineEvent(isEnabled ? 'up_play_enable' : 'play_disable');
    }
    if (status === Status.MinCollectible || status === Status.MoreCollectible) {
      this.playButton.postStateMachineEvent(isEnabled ? 'up_upgrade_enable' : 'play_upgrade_disable');
    }
    this.playButton.disabled = !isEnabled;
  }

  enableMap(isEnabled: boolean) {
    this.openMapButton.postStateMachineEvent(isEnabled ? 'Up' : 'Dis');
    this.openMapButton.disabled = !isEnabled;
  }

  deinitialize() {
    this.shown.clear();
    if (this.root && !this.root.isDisposed) this.root.postStateMachineEvent('hide');
  }

  protected override middleOf(icon: IconIndex) {
    return StickyWildEntityManager.getIconMiddlePosition(this.environment.reelEngines[this.featureEngineIndex]!, icon);
  }
}
export { PuzzleProgressFeatureView as IPuzzleProgressFeatureView };
