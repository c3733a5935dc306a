import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { IFramePulse } from '#engine/scene/IFramePulse';
import * as kit from '../../kit';
import { flyScene } from './Slot366.scene';
import { type ScatterColor, scatterColors, Slot366IconsConfig } from './Slot366Config';
import { StickyHolderProvider } from './wilds';

export class Slot366FlyControl extends ui(SceneUiControlBase, flyScene) {
  show(color: ScatterColor) {
    this.rootNode.postStateMachineEvent(color);
  }
}

export interface IFlyCreator {
  createFlyAsync(icon: kit.IconIndex, token: CancellationToken): Promise<Slot366FlyControl>;
}
/** Lays a fruit over the one in the cell, on the reels that are played. */
export class Slot366FlyCreator implements IFlyCreator {
  private readonly multiReelEngine = inject(kit.IMultiReelEngine);
  private readonly slotUiControlFactory = inject(kit.ISlotUiControlFactory);
  private readonly holder = inject(StickyHolderProvider);

  async createFlyAsync(icon: kit.IconIndex, token: CancellationToken) {
    const engine = this.multiReelEngine.reelEngines.find(({ active }) => active)!;
    const parent = this.holder.getFlyHolder();
    const fly = await this.slotUiControlFactory.createAndInitializeAsync(Slot366FlyControl, { parent, token });
    fly.rootNode.transformModel.position = kit.StickyWildEntityManager.getIconPositionOnReels(engine, icon);
    return fly;
  }
}

const flightDuration = 450;

/** Brings the fruits of one colour from the reels to their basket. */
export class Slot366FruitFlights {
  private readonly flies = inject(Slot366FlyCreator);
  private readonly responses = inject(kit.IResponseProvider);
  private readonly icons = inject(Slot366IconsConfig);
  private readonly framePulse = inject(IFramePulse);

  async flyAsync(color: ScatterColor, basket: ControlNode, token: CancellationToken) {
    const fruits = this.icons.scatters[scatterColors.indexOf(color)]!;
    const landed = kit.iconsOnReels(this.responses.current.viewReels, fruits);
    await Promise.all(
      landed.map(async (icon) => {
        using fly = await this.flies.createFlyAsync(icon, token);
        fly.show(color);
        const flight = kit.flyAction(fly.rootNode, basket.getWorldCenterPosition(), flightDuration);
        await ActionExtensions.startActionAsync(this.framePulse, flight, token);
      }),
    );
  }
}
