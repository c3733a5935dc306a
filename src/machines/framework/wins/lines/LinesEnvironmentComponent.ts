import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { Texture2D } from '#engine/graphics/textures/Texture2D';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { EnvironmentComponentBase } from '../../core/components/SlotComponentBase';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { findHolder } from '../../reels/components/IconModelComponent';
import { BetEventsLinesChanged } from '../../screen/bets/betMessages';
import { AddLinesAction } from './lineActions';
import { LinesSceneObject, RaisedLines } from './LinesSceneObject';
import type { Polyline } from './Polyline';
import { winCell, winCellSize } from './WinCell.scene';

export class WinCellUiControl extends ui(SceneUiControlBase, winCell) {}

const playedLinesDuration = 1500;

/** Builds the line model, and the object that draws the win lines and lights the winning cells. */
export class LinesEnvironmentComponent extends EnvironmentComponentBase {
  private readonly cellControls = inject(IUiControlFactory);
  private readonly listening = listens(this, on(BetEventsLinesChanged, this.showPlayedLines));
  private playedLines: ActionActivator | undefined;

  override processEnvironment() {
    const environment = this.machineEnvironment;
    const { slotParams, reelConfig, resourceFactory } = environment;
    environment.lineModel = slotParams.createLineModel(reelConfig, resourceFactory);
    environment.lineRenderObject = this.createLinesObject(slotParams.resourceConvention.linesHolderName);
  }

  override async initializeAsync(token: CancellationToken) {
    const environment = this.machineEnvironment;
    const objects = environment.multiLinesRenderObjects ?? [environment.lineRenderObject];
    // An engine without lines of its own, such as that of the free spins, wins on those of the first.
    for (const [index, { node }] of environment.multiIconRenderObjects.entries()) {
      (objects[index] ?? objects[0]!).dimmedNodes.push(node);
    }
    for (const [index, lines] of objects.entries()) {
      const { symbolBounds } = environment.multiLineModels?.[index] ?? environment.lineModel;
      if (objects.indexOf(lines) !== index) continue;
      lines.neighbours = objects;
      for (const { line } of symbolBounds) await this.addLightAsync(lines, line, token);
    }
  }

  override dispose() {
    const { multiLinesRenderObjects, lineRenderObject } = this.machineEnvironment;
    // One without a holder would not end with the scene.
    for (const lines of multiLinesRenderObjects ?? [lineRenderObject]) lines?.dispose();
    super.dispose();
  }

  protected createLinesObject(holderName: string): LinesSceneObject {
    const { game, slotParams, resourceFactory, slotScene } = this.machineEnvironment;
    const { lineTexture, animIconHolderName } = slotParams.resourceConvention;
    const lines = new LinesSceneObject(game);
    if (lineTexture) lines.texture = resourceFactory.load(Texture2D, lineTexture);
    slotScene.findByIdAs(ContainerNode, holderName)?.addChild(lines);
    // Tall symbols leave no gap in which a line below them could be seen.
    const icons = findHolder(this.machineEnvironment, animIconHolderName, 0);
    if (slotParams.superSymbols.length) icons?.addChild(new RaisedLines(game, lines));
    return lines;
  }

  /** The lines are copies, so that they come and go without disturbing a win that is being shown. */
  private showPlayedLines({ draw, linesCount }: BetEventsLinesChanged) {
    if (!draw || !this.gameStateMachine.activeStateIs(GameStateMachineStates.IDLE)) return;
    const { lineModel, lineRenderObject } = this.machineEnvironment;
    const { drawableLines } = lineRenderObject;
    const lines = lineModel.payLines.slice(0, linesCount).map((line) => line.clone());
    const remove = () => drawableLines.splice(0, Infinity, ...drawableLines.filter((line) => !lines.includes(line)));
    this.playedLines?.end();
    this.playedLines = this.getActionActivator(
      new SequenceInterval([
        new AddLinesAction(lineRenderObject, lines),
        new DelayAction(playedLinesDuration),
        new FuncIntervalAction(remove),
      ]),
    );
    this.playedLines.start();
  }

  private async addLightAsync(lines: LinesSceneObject, outline: Polyline, token: CancellationToken) {
    const { rootNode } = await this.cellControls.createAndInitializeAsync(WinCellUiControl, { token });
    const { x, y, width, height } = outline.bounds;
    rootNode.transformModel.position = { x, y };
    rootNode.transformModel.scale = { x: width / winCellSize.width, y: height / winCellSize.height };
    lines.addLight(outline, rootNode);
  }
}

/** The lines of all engines are drawn into one object. */
export class MultiEngineLinesEnvironmentComponent extends LinesEnvironmentComponent {
  override processEnvironment() {
    super.processEnvironment();
    const environment = this.machineEnvironment;
    environment.multiLinesRenderObjects = environment.multiGameConfigs.map(() => environment.lineRenderObject);
  }
}
