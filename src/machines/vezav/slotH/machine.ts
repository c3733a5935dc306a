import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { slotHScene } from './SlotH.scene';

export class SlotHSlotParams extends kit.LowIconsSlotConfig {
  override superSymbols = [new kit.SuperSymbol(2, 3)];
  override wildIcons = [new kit.IconDescr(2, 3)];
  override lowIcons = [3, 4, 5, 6, 7, 8, 9];
}

/** Whole stacks carry the factor by which they raise the win. */
export class MultiplierStackedAnimComponent extends kit.StackedAnimationComponentBase {
  private readonly nodes = kit.slotNodes(slotHScene);

  override subscribe() {
    this.gameStateMachine.makeRequest.entering.add(() => {
      for (const node of this.nodes.multipliers) node.postStateMachineEvent('default');
    }, this);
  }

  protected override createStackedAdditionAnimation(_engine: kit.IReelEngine, reel: number) {
    const { winLines, randomEventMultiplier } = this.currentResponse;
    const show = () => {
      if (!winLines.some(({ lineIndex }) => lineIndex > 0)) return;
      this.nodes.factor[reel]!.text = `x${randomEventMultiplier}`;
      this.nodes.multipliers[reel]!.postStateMachineEvent('show');
    };
    return new SequenceInterval([new FuncIntervalAction(show)]);
  }
}

export class SlotHModule extends kit.SlotModuleBase {
  protected override readonly slotParams = SlotHSlotParams;
}

export class SlotHBootstrapper extends kit.SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits()
      .moveAfter(kit.ReelEngineComponentBase, kit.IconModelComponent)
      .moveAfter(kit.CenteredSceneEnvironmentComponent, kit.ReelEngineComponentBase)
      .insertAfter(MultiplierStackedAnimComponent, kit.FeatureAnchorComponent)
      .insertAfter(kit.RandomWinSoundComponent, kit.ActionPlanComponent);
  }
}

export const machine: kit.Machine = { module: SlotHModule, bootstrapper: SlotHBootstrapper };
