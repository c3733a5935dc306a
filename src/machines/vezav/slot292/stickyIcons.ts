import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import * as kit from '../../kit';
import { stickyIconScene } from './Slot292.scene';
import { Slot292TemporaryStickyIconsConfig, Slot292WatermarkIconsConfig } from './Slot292Config';

type StickyState = 'default' | 'transition' | 'state_1';
const stickyIcon = 13;

export class Slot292StickyIconControl extends ui(SceneUiControlBase, stickyIconScene) {
  setState(state: StickyState) {
    this.rootNode.postStateMachineEvent(state);
  }
}

export interface IStickyIconLoader {
  /** Resolves with the controls by position index. */
  loadAsync(
    positions: readonly number[],
    token: CancellationToken,
  ): Promise<ReadonlyMap<number, Slot292StickyIconControl>>;
}
export const IStickyIconLoader = service<IStickyIconLoader>('IStickyIconLoader');

export class StickyIconLoader implements IStickyIconLoader {
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly scenes = inject(kit.ISlotSceneProvider);
  private readonly engines = inject(kit.IMultiReelEngine);

  constructor(
    private readonly holderName: string,
    private readonly namePrefix: string,
  ) {}

  async loadAsync(positions: readonly number[], token: CancellationToken) {
    const place = {
      parent: kit.requiredNode(this.scenes.slotScene, ContainerNode, this.holderName),
      token,
      pathValues: [`${this.namePrefix}${stickyIcon}`],
    };
    const [engine] = this.engines.reelEngines;
    const { reelCount } = engine!.reelConfig;
    const load = async (position: number) => {
      const control = await this.controls.createAndInitializeAsync(Slot292StickyIconControl, place);
      const cell = { x: position % reelCount, y: Math.floor(position / reelCount) };
      control.rootNode.transformModel.position = kit.StickyWildEntityManager.getIconPositionOnReels(engine!, cell);
      return [position, control] as const;
    };
    return new Map(await Promise.all(positions.map(load)));
  }
}

/** Keeps wilds over the reels during free spins. */
export class StickyWildsController {
  private readonly stateMachine = inject(kit.IGameStateMachine);
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly multiReelEngine = inject(kit.IMultiReelEngine);
  private readonly stickyIconLoader = inject(IStickyIconLoader);
  private readonly positionIndexProvider = inject(kit.IIconPositionIndexProvider);
  private readonly watermarkIconsConfig = inject(Slot292WatermarkIconsConfig);
  private readonly temporaryStickyIconsConfig = inject(Slot292TemporaryStickyIconsConfig);
  private readonly slotSceneProvider = inject(kit.ISlotSceneProvider);
  private readonly _freeSpinsCondition = inject(kit.IConditionProvider).getCondition(
    kit.ConditionConstants.IS_FREE_SPINS,
  );
  private readonly _stickyIconsByPosition = new Map<number, Slot292StickyIconControl>();
  private _hidedStickyIconPositions: number[] = [];
  private _wildIcons: kit.IconIndex[] = [];

  /** Called once, when the reels are there. */
  listen() {
    this.multiReelEngine.reelEngines[0]!.reelStoped.add(this.onReelStopped, this);
    this.stateMachine.initGame.entering.add(this.disposeStickyObjects, this);
  }

  onReelStopped(reelIndex: number) {
    const { current } = this.responseProvider;
    // The last free spin has none left, but is one too.
    if (!this._freeSpinsCondition.isSatisfied() && !current.currentFreeSpins) return;
    if (reelIndex === 0) {
      this._wildIcons = kit.iconsOnReels(current.viewReels, this.temporaryStickyIconsConfig.temporaryIconIds ?? []);
    }
    if (!this._wildIcons.length || !this._stickyIconsByPosition.size) return;
    this.hideStickyIcons(this._wildIcons.filter(({ reel }) => reel === reelIndex));
  }

  async stickIconsAsync(cancellationToken: CancellationToken, stateName: StickyState = 'transition') {
    if (await this.loadNewIconsAsync(cancellationToken)) {
      this.showHiddenStickyIcons();
      this.runTransitionAnimation(stateName);
      this.slotSceneProvider.soundScene.findById('sticky_transition')?.extractSound()?.play();
    }
  }

  async restoreStickyIconsAsync(cancellationToken: CancellationToken, stateName: StickyState) {
    if (await this.loadNewIconsAsync(cancellationToken)) this.runTransitionAnimation(stateName);
  }

  runTransitionAnimation(stateName: StickyState) {
    const { sequentalAnimatedIcons } = this.watermarkIconsConfig;
    for (const { id, position } of this.dynamicIcons) {
      if (sequentalAnimatedIcons.includes(id)) this._stickyIconsByPosition.get(position)?.setState(stateName);
    }
  }

  hideStickyIcons(icons: readonly kit.IconIndex[]) {
    const { reelCount } = this.multiReelEngine.reelEngines[0]!.reelConfig;
    for (const { reel, line } of icons) {
      const position = this.positionIndexProvider.getIconPositionIndex(reel, line, reelCount);
      const sticky = this._stickyIconsByPosition.get(position);
      if (!sticky || this._hidedStickyIconPositions.includes(position)) continue;
      sticky.rootNode.visible = false;
      this._hidedStickyIconPositions.push(position);
    }
  }

  showHiddenStickyIcons() {
    for (const position of this._hidedStickyIconPositions) {
      const sticky = this._stickyIconsByPosition.get(position);
      if (sticky) sticky.rootNode.visible = true;
    }
    this._hidedStickyIconPositions = [];
  }

  disposeStickyObjects() {
    for (const sticky of this._stickyIconsByPosition.values()) sticky.dispose();
    this._stickyIconsByPosition.clear();
    this._hidedStickyIconPositions = [];
  }

  dispose() {
    this.disposeStickyObjects();
  }

  private get dynamicIcons() {
    return kit.SpinResponseFeatureExtensions.getAllDynamicIcons(this.responseProvider.current);
  }

  /** Resolves with whether the answer has icons that stick. */
  private async loadNewIconsAsync(token: CancellationToken) {
    const positions = this.dynamicIcons.map(({ position }) => position);
    const added = positions.filter((position) => !this._stickyIconsByPosition.has(position));
    for (const [position, control] of await this.stickyIconLoader.loadAsync(added, token)) {
      this._stickyIconsByPosition.set(position, control);
    }
    return positions.length > 0;
  }
}

export class Slot292StickyIconsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StickyWildsController);
    builder.registerType(kit.Slot270IconsPositionProvider).as(kit.IIconsPositionProvider);
    builder.registerType(kit.Slot292IconPositionIndexProvider).as(kit.IIconPositionIndexProvider);
    builder.registerType(StickyIconLoader, 'StickyHolder', 'sticky_icons_').as(IStickyIconLoader);
  }
}
