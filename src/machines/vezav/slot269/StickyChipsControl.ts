import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import * as kit from '../../kit';
import { CellPositions } from './chipServices';
import { fireworkScene, greenChipScene, redChipScene } from './Slot269.scene';
import { jackpotNames } from './Slot269Config';

abstract class StickyChipControlBase extends ui(SceneUiControlBase, greenChipScene) {
  show(value: number, jackpotId: number, isUpdated: boolean) {
    this.setValue(value);
    this.nodes.tier.postStateMachineEvent(jackpotNames[jackpotId] ?? 'coins');
    this.rootNode.postStateMachineEvent(isUpdated ? 'updated' : 'shown');
  }

  update(value: number) {
    this.setValue(value);
    this.rootNode.postStateMachineEvent('update');
  }

  private setValue(value: number) {
    this.nodes.value.text = TypeExtensions.toShortenedStringFloat(value, 5);
  }
}
export class GreenStickyChipUiControl extends StickyChipControlBase {}
export class RedStickyChipUiControl extends ui(StickyChipControlBase, redChipScene) {}
export class FireworkUiControl extends ui(SceneUiControlBase, fireworkScene) {}

export interface IStickyChipsControl {
  setStickyIcon(
    position: number,
    value: number,
    flag: boolean,
    isDefaultFeatureBet: boolean,
    jackpotId: number,
    isUpdated: boolean,
  ): void;
  updateStickyIcon(position: number, value: number, isDefaultFeatureBet: boolean): void;
  showFirework(position: number, fireworkValue: number): void;
  explodeAsync(position: number, fireworkValue: number, token: CancellationToken): Promise<void>;
  getCollectAction(position: number): AbstractAction;
  playLandingSound(): void;
  playUpdateSound(): void;
  clear(): void;
}
export const IStickyChipsControl = service<IStickyChipsControl>('IStickyChipsControl');

interface Cell {
  readonly green: GreenStickyChipUiControl;
  readonly red: RedStickyChipUiControl;
  readonly firework: FireworkUiControl;
}

/** Has a green chip, a red one and a firework ready over each cell. The raised bet plays for the red chips. */
export class StickyChipsControl implements IStickyChipsControl {
  private readonly controls = inject(kit.ISlotUiControlFactory);
  private readonly scenes = inject(kit.ISlotSceneProvider);
  private readonly positions = inject(CellPositions);
  private cells: readonly Cell[] = [];

  async initializeAsync(token: CancellationToken) {
    const parent = kit.requiredNode(this.scenes.slotScene, ContainerNode, 'sticky_holder');
    const create = async (position: number): Promise<Cell> => {
      const place = { parent, token };
      const [green, red, firework] = await Promise.all([
        this.controls.createAndInitializeAsync(GreenStickyChipUiControl, place),
        this.controls.createAndInitializeAsync(RedStickyChipUiControl, place),
        this.controls.createAndInitializeAsync(FireworkUiControl, place),
      ]);
      for (const { rootNode } of [green, red, firework]) {
        rootNode.transformModel.position = this.positions.locate(position);
      }
      return { green, red, firework };
    };
    this.cells = await Promise.all(Array.from({ length: this.positions.count }, (_, position) => create(position)));
  }

  setStickyIcon(
    position: number,
    value: number,
    _flag: boolean,
    isDefaultFeatureBet: boolean,
    jackpotId: number,
    isUpdated: boolean,
  ) {
    this.chipAt(position, isDefaultFeatureBet).show(value, jackpotId, isUpdated);
  }

  updateStickyIcon(position: number, value: number, isDefaultFeatureBet: boolean) {
    this.chipAt(position, isDefaultFeatureBet).update(value);
  }

  showFirework(position: number, fireworkValue: number) {
    const { nodes, rootNode } = this.cells[position]!.firework;
    nodes.factor.text = fireworkValue ? `x${fireworkValue + 1}` : '';
    rootNode.postStateMachineEvent('shown');
  }

  async explodeAsync(position: number, _fireworkValue: number, token: CancellationToken) {
    const { rootNode } = this.cells[position]!.firework;
    await rootNode.postStateMachineEventAsync('explode', token);
    rootNode.postStateMachineEvent('off');
  }

  getCollectAction(position: number) {
    const { green, red } = this.cells[position]!;
    return (red.rootNode.isInState('off') ? green : red).rootNode.postStateMachineEventAndWait('collect');
  }

  playLandingSound() {
    this.playSound('chip_landing');
  }

  playUpdateSound() {
    this.playSound('chip_update');
  }

  clear() {
    for (const { green, red, firework } of this.cells) {
      for (const { rootNode } of [green, red, firework]) rootNode.postStateMachineEvent('off');
    }
  }

  private chipAt(position: number, isDefaultFeatureBet: boolean) {
    const { green, red } = this.cells[position]!;
    return isDefaultFeatureBet ? green : red;
  }

  private playSound(id: string) {
    this.scenes.soundScene.findById(id)?.extractSound()?.play();
  }
}
