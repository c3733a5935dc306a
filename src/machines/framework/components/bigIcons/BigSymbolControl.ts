import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { type IRunnableSlotComponent, ISlotComponent } from '../../core/components/ISlotComponent';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import { CELL_SIZE } from '../../reels/engine/ReelsConfig';
import { ISlotUiControlFactory } from '../../screen/controls/ISlotUiControlFactory';
import { bigSymbolScene } from './BigIcon.scene';
import { IBigIconCalculator, SquareBigIconCalculator } from './bigIconCalculators';
import {
  BigIconController,
  BigIconProcessor,
  BigIconWorker,
  type IBigIconControl,
  IBigIconControlFactory,
  IBigIconController,
  IBigIconProcessor,
} from './bigIconControllers';
import type { BigIcon } from './bigIconRecords';

/** Shows one of the machine's symbols over a block of cells. */
export class BigSymbolControl extends ui(SceneUiControlBase, bigSymbolScene) implements IBigIconControl {
  get node() {
    return this.rootNode;
  }

  playAsync(token: CancellationToken) {
    return this.play_anim_Async(token);
  }

  playDuration() {
    return this.nodes.play.getStateActionDuration('anim');
  }
}

export class BigSymbolControlFactory implements IBigIconControlFactory {
  private readonly controls = inject(ISlotUiControlFactory);
  private readonly environment = inject(MachineEnvironment);

  async createAsync({ id, position, size }: BigIcon, token: CancellationToken) {
    const control = await this.controls.createAndInitializeAsync(BigSymbolControl, { token });
    const { x: width, y: height } = this.environment.reelConfig.symbolSize;
    const { transformModel } = control.rootNode;
    control.nodes.symbol.spriteRenderer.frame = id;
    transformModel.setPosition(width * position.x, height * position.y);
    transformModel.setScale((width * size.width) / (2 * CELL_SIZE.x), (height * size.height) / (2 * CELL_SIZE.y));
    return control;
  }
}

/** Plays the big icons when the reels have stopped, for a machine that gives `BigIconWorker` no place of its own. */
export class BigIconsComponent extends SlotComponentBase implements IRunnableSlotComponent {
  private readonly worker = inject(BigIconWorker);

  run(token: CancellationToken) {
    return this.worker.doWorkAsync(token);
  }
}

/** Shows a square of one of these icons as a big icon. The slot scene needs `bigIconsNodes`. */
export function registerBigIcons(builder: ContainerBuilder, iconIds: readonly number[], side = 2) {
  builder.registerType(SquareBigIconCalculator, iconIds, side).as(IBigIconCalculator);
  builder.registerType(BigSymbolControlFactory).as(IBigIconControlFactory);
  builder.registerType(BigIconController).as(IBigIconController);
  builder.registerType(BigIconProcessor).as(IBigIconProcessor);
  builder.registerType(BigIconsComponent).asSelf().as(ISlotComponent);
}
