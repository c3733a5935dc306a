import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ProgressBarNode } from '#engine/nodes/controls/ProgressBarNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { leftIcon, rightIcon, Slot214Constants } from './Slot214Constants';

const { LEFT_PROGRESSIVE_IDS, RIGHT_PROGRESSIVE_IDS } = Slot214Constants;
const flyDuration = 600;

/** Chooses the icons of one half of the reels. The middle reel belongs to both. */
export class LeftIconFilter {
  constructor(private readonly reelCount: number) {}

  includes({ reel }: kit.IconIndex) {
    return reel < this.reelCount / 2;
  }
}
export class RightIconFilter {
  constructor(private readonly reelCount: number) {}

  includes({ reel }: kit.IconIndex) {
    return reel + 1 > this.reelCount / 2;
  }
}

/** Lets the icons of one side fly to its meter. It stands before the component that shows the meter. */
export class ProgressIconsSideComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  constructor(
    private readonly side: number,
    private readonly icon: number,
    private readonly flyState: string,
    private readonly filter: LeftIconFilter | RightIconFilter,
  ) {
    super();
  }

  async run(token: CancellationToken) {
    const { gameScene, reelEngine } = this.machineEnvironment;
    const icons = kit.iconsOnReels(this.currentResponse.viewReels, [this.icon]);
    const target = kit.requiredNode(gameScene, ControlNode, `progress_side_${this.side}`);
    const flying = gameScene.findAllByPattern('flight_{0}');
    const flights = icons.filter((icon) => this.filter.includes(icon)).slice(0, flying.length);
    if (!flights.length) return;
    const fly = (icon: kit.IconIndex, node: ControlNode) =>
      new SequenceInterval([
        new FuncIntervalAction(() => {
          kit.centerOn(node, kit.StickyWildEntityManager.getIconMiddlePosition(reelEngine, icon));
          node.postStateMachineEvent(this.flyState);
        }),
        kit.flyAction(node, target.getWorldCenterPosition(), flyDuration),
        new FuncIntervalAction(() => node.postStateMachineEvent('default')),
      ]);
    await this.runActionAsync(new ParallelInterval(flights.map((icon, index) => fly(icon, flying[index]!))), token);
  }
}
export class Slot214LeftProgressIconsComponent extends ProgressIconsSideComponent {
  constructor() {
    super(0, leftIcon, 'footprints', new LeftIconFilter(5));
  }
}
export class Slot214RightProgressIconsComponent extends ProgressIconsSideComponent {
  constructor() {
    super(1, rightIcon, 'violin', new RightIconFilter(5));
  }
}

/** Shows how full the meter of one side is. */
export class ProgressiveSideComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  constructor(
    private readonly side: number,
    private readonly progressiveIds: readonly number[],
  ) {
    super();
  }

  override initialize() {
    this.show();
  }

  async run(token: CancellationToken) {
    this.show();
    if (this.states.some((state) => kit.ProgressiveStateExtensions.isFilled(state))) {
      await this.node.postStateMachineEventAsync('win', token);
    }
  }

  private get node() {
    return kit.requiredNode(this.machineEnvironment.gameScene, ControlNode, `progress_side_${this.side}`);
  }

  private get states() {
    return (this.currentResponse.progressiveStates ?? []).filter(({ id }) => this.progressiveIds.includes(id));
  }

  private show() {
    for (const { currentProgress, progressiveSize } of this.states) {
      kit.requiredNode(this.node, ProgressBarNode, 'bar').numeric.setValues(0, currentProgress / progressiveSize, 1);
      kit.requiredNode(this.node, TextRendererNode, 'count_txt').text = `${currentProgress}/${progressiveSize}`;
    }
  }
}
export class Slot214LeftProgressiveComponent extends ProgressiveSideComponent {
  constructor() {
    super(0, LEFT_PROGRESSIVE_IDS);
  }
}
export class Slot214RightProgressiveComponent extends ProgressiveSideComponent {
  constructor() {
    super(1, RIGHT_PROGRESSIVE_IDS);
  }
}

/** Free spins of a side are won by the icon that has filled its meter, and not by a scatter that lies beside it. */
export class Slot214ScatterComponent extends kit.ScatterComponent {
  protected override createScatterLines(win: kit.EngineWin, sounds: kit.IReelsSoundModel) {
    const { find, isFilled } = kit.ProgressiveStateExtensions;
    const filling = [leftIcon, rightIcon].filter((_, side) => isFilled(find(this.currentResponse, side)));
    return super.createScatterLines(filling.length ? { ...win, scatterIcons: filling } : win, sounds);
  }
}
