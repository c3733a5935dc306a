import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { type IRunnableSlotComponent, ISlotComponent } from '../../core/components/ISlotComponent';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import { CELL_SIZE } from '../../reels/engine/ReelsConfig';
import { ReelEngineHelper } from '../../reels/modes/multiEngine';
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
export class BigIconControl extends ui(SceneUiControlBase, bigSymbolScene) implements IBigIconControl {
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

export class BigIconControlFactory implements IBigIconControlFactory {
  private readonly controls = inject(ISlotUiControlFactory);
  private readonly environment = inject(MachineEnvironment);
  private readonly engineCells = inject(ReelEngineHelper);

  /** A control whose path has braces gets the icon's id, height and width for them. */
  constructor(private readonly controlClass: typeof BigIconControl = BigIconControl) {}

  async createAsync({ id, position, size }: BigIcon, token: CancellationToken) {
    const pathValues = [id, size.height, size.width];
    const control = await this.controls.createAndInitializeAsync(this.controlClass, { token, pathValues });
    const { reelEngine } = this.environment;
    const { engine, reel, line } = this.engineCells.getPosition(position.x, position.y)!;
    const { x: width, y: height } = engine.reelConfig.symbolSize;
    // The holder lies over the main engine, and the cell may belong to another.
    const corner = engine.iconRenderObject.node.calculateLocalToWorld({ x: width * reel, y: height * line });
    const { transformModel } = control.rootNode;
    control.nodes.symbol.spriteRenderer.frame = id;
    transformModel.position = reelEngine.iconRenderObject.node.calculateWorldToLocal(corner);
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
export function registerBigIcons(
  builder: ContainerBuilder,
  icons: readonly number[] | ((scope: ILifetimeScope) => readonly number[]),
  side = 2,
) {
  builder.register(
    IBigIconCalculator,
    (scope) => new SquareBigIconCalculator(typeof icons === 'function' ? icons(scope) : icons, side),
  );
  builder.registerType(BigIconControlFactory).as(IBigIconControlFactory);
  builder.registerType(BigIconController).as(IBigIconController);
  builder.registerType(BigIconProcessor).as(IBigIconProcessor);
  builder.registerType(BigIconsComponent).asSelf().as(ISlotComponent);
}
