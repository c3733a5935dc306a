import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import * as icons from './icons';
import { Slot290PaytableUpdater } from './paytable';
import { slot290Scene } from './Slot290.scene';
import { boardMode, boardReels, regularMode, Slot290FeatureConfig, Slot290SlotHolder } from './Slot290Config';

// The character beside the reels

export class Slot290CharacterProcessor {
  private readonly appliers: ReadonlyMap<string, kit.IStateApplier>;

  constructor(
    private readonly nodeSceneProvider: kit.INodeProvider = new kit.LazySceneNodeProvider('character'),
    stateAppliers: readonly kit.IStateApplier[] = ['idle', 'cheer', 'point'].map(
      (state) => new kit.StateApplier(state),
    ),
  ) {
    this.appliers = new Map(stateAppliers.map((applier) => [applier.key, applier]));
  }

  async processCharacterAsync(key: string, token: CancellationToken) {
    await this.appliers.get(key)?.applyAsync(this.node, token);
  }

  processCharacter(key: string) {
    this.appliers.get(key)?.apply(this.node);
  }

  private get node() {
    return this.nodeSceneProvider.getNode() as ControlNode;
  }
}

// The board and its lines

export class Slot290SlotSwitcher extends kit.RespinSlotSwitcherBase {
  private readonly reels = inject(kit.IMultiReelEngine);
  private readonly featureConfig = inject(Slot290FeatureConfig);
  private readonly slotHolder = inject(Slot290SlotHolder);
  private readonly nodes = kit.slotNodes(slot290Scene);

  override switch(mode: number) {
    super.switch(mode);
    const isBoard = mode === boardMode.gameMode;
    this.nodes.board_frame.postStateMachineEvent(
      (isBoard ? boardMode.activeState : regularMode.activeState) as 'open' | 'default',
    );
    for (const { line, lock } of this.locks) {
      const isClosed = isBoard && line >= this.openLines;
      if (isClosed) this.reels.reelEngines[line + 1]!.active = false;
      lock.postStateMachineEvent(isClosed ? 'locked' : 'default');
    }
  }

  /** Opens the lines of the mode that the board has come to. */
  async expandAsync(token: CancellationToken) {
    const opening = this.locks.filter(({ line }) => line < this.openLines && !this.reels.reelEngines[line + 1]!.active);
    for (const { line, lock } of opening) {
      this.reels.reelEngines[line + 1]!.active = true;
      await lock.postStateMachineEventAsync('unlocked', token);
      lock.postStateMachineEvent('default');
    }
  }

  private get openLines() {
    return this.featureConfig.slotExpansionModeToLineCountMapping.get(this.slotHolder.expansionMode) ?? 0;
  }

  private get locks() {
    return [
      { line: 3, lock: this.nodes.line_lock_3 },
      { line: 4, lock: this.nodes.line_lock_4 },
    ];
  }
}

/** Puts what has landed on the board. */
export interface IStickIconsController {
  stickIconsAsync(token: CancellationToken): Promise<void>;
}
export const IStickIconsController = service<IStickIconsController>('IStickIconsController');
export class Slot290StickIconsController implements IStickIconsController {
  private readonly cashIcons = inject(icons.Slot290CashIconsDataProvider);
  private readonly holder = inject(icons.Slot290CashIconHolder);
  private readonly jackpots = inject(icons.Slot290JackpotIconsHolder);
  private readonly processor = new icons.Slot290MergingCashIconItemProcessor(new icons.Slot290CashIconItemProcessor());

  /** What is there already keeps its value until a feature raises it. */
  async stickIconsAsync(token: CancellationToken) {
    const landed = this.cashIcons.cells.filter((cell) => !this.holder.exist(cell) && !this.jackpots.exist(cell));
    await Promise.all(landed.map((position) => this.processor.processIconsAsync({ position }, token)));
  }
}

class RaisedIconProcessor implements kit.IIconPositionProcessor {
  private readonly holder = inject(icons.Slot290CashIconHolder);
  private readonly processor = new icons.Slot290CashIconItemProcessor();

  async processIconAsync(position: { x: number; y: number }, token: CancellationToken) {
    if (this.holder.exist(position)) await this.processor.processIconsAsync({ position }, token);
  }
}

/** Plays what a feature icon does to the board. */
export class Slot290FeatureIconProcessor implements icons.IFeatureIconProcessor {
  private readonly featureIcons = inject(icons.Slot290FeatureIconsHolder);
  private readonly paytable = inject(Slot290PaytableUpdater);
  private readonly fakeReels = inject(kit.IFakeReelsController);
  private readonly switcher = inject(Slot290SlotSwitcher);
  private readonly slotHolder = inject(Slot290SlotHolder);
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly messages = inject(icons.JackpotMessageByPosition);
  private readonly character = inject(Slot290CharacterProcessor);
  private readonly wheel = inject(icons.Slot290JackpotWheelFeatureChecker);
  private readonly nodes = kit.slotNodes(slot290Scene);
  private readonly raising = new icons.Slot290ExpansionLineFilterProcessor(
    new icons.Slot290TriggeringIconPositionProcessor(new RaisedIconProcessor()),
  );
  private readonly landing = new icons.Slot290MergingLandedIconProcessor(new icons.Slot290LandedJackpotProcessor());

  async processFeatureIconAsync(feature: icons.FeatureIconData, token: CancellationToken) {
    const { iconPosition, featureType } = feature;
    const icon = await this.featureIcons.createIconAsync(iconPosition, { token });
    icon.show(featureType);
    this.character.processCharacter('point');
    await icon.landAsync(token);
    icon.idle();
    if (featureType === 'Payouts') {
      this.paytable.update();
      this.fakeReels.updateFakeReels();
    } else if (featureType === 'ExpandSlot') {
      this.slotHolder.expansionMode = openModeOf(this.responseProvider.current);
      await this.switcher.expandAsync(token);
    } else if (featureType === 'UpgradeIcons') {
      await this.raiseAsync(token);
    } else {
      await this.winJackpotAsync(iconPosition, token);
    }
    this.featureIcons.removeIcon(iconPosition);
  }

  private async raiseAsync(token: CancellationToken) {
    for (let y = 0; y < boardMode.engineIndexes.length; y++) {
      for (let x = 0; x < boardReels; x++) await this.raising.processIconAsync({ x, y }, token);
    }
  }

  private async winJackpotAsync(cell: icons.FeatureIconData['iconPosition'], token: CancellationToken) {
    const message = this.messages.getJackpotMessageByPosition(cell);
    if (message) return this.landing.processIconAsync(cell, message.id, token);
    if (!this.wheel.hasUnhandledJackpotIcons()) return;
    await this.nodes.wheel_call.postStateMachineEventAsync('show', token);
    this.nodes.wheel_call.postStateMachineEvent('default');
  }
}
export const openModeOf = (response: kit.SpinResponse) =>
  kit.SpinResponseFeatureExtensions.getNextGameZoneFeature(response, 0);

export interface IFeatureProcessor {
  processFeatureAsync(token: CancellationToken): Promise<void>;
}
export const IFeatureProcessor = service<IFeatureProcessor>('IFeatureProcessor');
export class Slot290FeatureProcessor implements IFeatureProcessor {
  private readonly collector = inject(icons.IFeatureCollector);
  private readonly processor = new icons.Slot290TriggeringFeatureIconProcessor(
    new icons.Slot290HidingFeatureIconProcessor(new Slot290FeatureIconProcessor()),
  );

  async processFeatureAsync(token: CancellationToken) {
    for (const feature of this.collector.getFeaturesData()) {
      await this.processor.processFeatureIconAsync(feature, token);
    }
  }
}

export class Slot290FeatureProcessWorker extends kit.workerOn(IFeatureProcessor, (processor, token) =>
  processor.processFeatureAsync(token),
) {}
export class Slot290StickIconsWorker extends kit.workerOn(IStickIconsController, (iconsController, token) =>
  iconsController.stickIconsAsync(token),
) {}
