import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { centerOn, flyAction } from '../../../framework/components/bonus/flights';
import { IResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import { ISlotSceneProvider } from '../../../framework/core/game/SlotSceneProvider';
import { MachineEnvironment } from '../../../framework/core/MachineEnvironment';
import { SpinResponseFeatureExtensions } from '../../../framework/net/features/SpinResponseFeatureExtensions';
import type { IconIndex } from '../../../framework/reels/data/cells';
import { IReelEngine } from '../../../framework/reels/engine/IReelEngine';
import { StickyWildEntityManager } from '../../../framework/reels/icons/StickyWildEntityManager';
import { ISlotUiControlFactory } from '../../../framework/screen/controls/ISlotUiControlFactory';
import { iconIdsOf, iconsOnReels } from '../../../framework/wins/presentation/winCells';
import { flyingWildScene } from './FlyingWild.scene';

// Wilds fly from one cell of the resting reels to others, which the dynamic icons of the answer name.

export interface IParticlesController {
  /** Resolves when what flies has arrived. */
  moveAsync(source: IconIndex, target: IconIndex, token: CancellationToken): Promise<void>;
}
export const IParticlesController = service<IParticlesController>('IParticlesController');

const flightTime = 550;

export class FlyingWildControl extends ui(SceneUiControlBase, flyingWildScene) {}

export class FlyingWildsController implements IParticlesController {
  private readonly controls = inject(ISlotUiControlFactory);
  private readonly scenes = inject(ISlotSceneProvider);
  private readonly environment = inject(MachineEnvironment);

  async moveAsync(source: IconIndex, target: IconIndex, token: CancellationToken) {
    const { reelEngine, game } = this.environment;
    const middleOf = (cell: IconIndex) => StickyWildEntityManager.getIconMiddlePosition(reelEngine, cell);
    const place = { parent: this.scenes.slotScene, token };
    using flying = await this.controls.createAndInitializeAsync(FlyingWildControl, place);
    centerOn(flying.rootNode, middleOf(source));
    const flight = flyAction(flying.rootNode, middleOf(target), flightTime);
    await ActionExtensions.startActionAsync(game.framePulse, flight, token);
  }
}

/** Sends the wilds of one source. */
export class ParticleWildPlacement {
  constructor(
    private readonly particlesController: IParticlesController,
    private readonly reelEngine: IReelEngine,
  ) {}

  async placeAsync(source: IconIndex, targets: readonly IconIndex[], token: CancellationToken) {
    const play = (icon: IconIndex) =>
      StickyWildEntityManager.startForceStoppedAnimationSafeAsync(this.reelEngine, icon, 'transition', token);
    await withCancellation(play(source), token);
    await Promise.all(targets.map((target) => this.particlesController.moveAsync(source, target, token)));
    const landings = targets.map((target) => {
      StickyWildEntityManager.setIconId(this.reelEngine, target);
      return play(target);
    });
    await withCancellation(Promise.all(landings), token);
  }
}

export class ParticleWildPlacementFactory {
  private readonly particlesController = inject(IParticlesController);
  private readonly reelEngine = inject(IReelEngine);

  create() {
    return new ParticleWildPlacement(this.particlesController, this.reelEngine);
  }
}

export class WildPlacementItem {
  constructor(
    public sourcePosition: IconIndex,
    public controller: ParticleWildPlacement,
    public wilds: readonly IconIndex[],
  ) {}
}

/** The wilds come out of the first one that is on the reels already, or else out of the first cell that gets one. */
export class WildPlacements {
  private readonly environment = inject(MachineEnvironment);
  private readonly responses = inject(IResponseProvider);
  private readonly factory = inject(ParticleWildPlacementFactory);

  async placeAsync(wilds: readonly IconIndex[], token: CancellationToken) {
    const [landed] = iconsOnReels(this.responses.current.viewReels, iconIdsOf(this.environment.slotParams.wildIcons));
    const item = new WildPlacementItem(landed ?? wilds[0]!, this.factory.create(), wilds);
    await item.controller.placeAsync(item.sourcePosition, item.wilds, token);
  }
}

export class WildPlacementController {
  private readonly placementController = inject(WildPlacements);
  private readonly responseProvider = inject(IResponseProvider);
  private readonly sceneProvider = inject(ISlotSceneProvider);
  private soundNode: AbstractNode | undefined;

  async placeWildsAsync(token: CancellationToken) {
    const wilds = SpinResponseFeatureExtensions.getDynamicIconIndexes(this.responseProvider.current);
    if (!wilds.length) return;
    this.soundNode ??= this.sceneProvider.soundScene.findById('icon_transition_15_sound');
    this.soundNode?.extractSound()?.play();
    await this.placementController.placeAsync(wilds, token);
  }
}
