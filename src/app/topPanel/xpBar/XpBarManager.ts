import { handles, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { stopAndDispose } from '#core/controllers/Controller';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { IStage } from '../../stages/IStage';
import { IControllerFactory } from '../../ui/controllers/IControllerFactory';
import { XpBarControllerBase } from './XpBarControllerBase';

/** The level rush, which has a bar of its own. */
export interface ILevelRushXpBar {
  /** Asked in every frame. */
  readonly isChallengeRunning: boolean;
  /** Returns a controller that is initialised with the canvas but not started. */
  createControllerAsync(canvas: ContainerNode, stage: IStage): Promise<XpBarControllerBase>;
}
export const ILevelRushXpBar = service<ILevelRushXpBar>('ILevelRushXpBar');

/** The challenge's bar has said its last word, and the ordinary one comes back. */
export class SwitchXpBarEvent {}

/** Runs the XP bar that is due. */
export class XpBarManager {
  readonly handle = handles(
    this,
    on(SwitchXpBarEvent, () => this.switchToAsync(undefined), 'Could not bring back the XP bar'),
  );
  private readonly events = inject(IEventAggregator);
  private readonly controllers = inject(IControllerFactory);
  private readonly levelRush = inject.optional(ILevelRushXpBar);
  private canvas!: ContainerNode;
  private stage!: IStage;
  private controller: XpBarControllerBase | undefined;
  private wasChallengeRunning = false;
  /** Only the latest switch counts, whichever loads first. */
  private switchCount = 0;

  async initializeAsync(canvas: ContainerNode, stage: IStage) {
    this.canvas = canvas;
    this.stage = stage;
    this.events.addListener(this);
    await this.switchToAsync(undefined);
  }

  update() {
    const isRunning = !!this.levelRush?.isChallengeRunning;
    if (isRunning && !this.wasChallengeRunning) {
      runAndForget(this.switchToAsync(this.levelRush), this, 'Could not show the bar of the level rush');
    }
    this.wasChallengeRunning = isRunning;
    this.controller?.update();
  }

  async hideRibbonAsync(token?: CancellationToken) {
    await this.controller?.hideRibbonAsync(token);
  }

  showRibbon() {
    this.controller?.showRibbon();
  }

  dispose() {
    this.switchCount++;
    this.events.removeListener(this);
    this.run(undefined);
  }

  private async switchToAsync(levelRush: ILevelRushXpBar | undefined) {
    const { canvas, stage } = this;
    const switchCount = ++this.switchCount;
    const controller = await (levelRush?.createControllerAsync(canvas, stage) ??
      this.controllers.createEx(XpBarControllerBase, stage).withCanvas(canvas).buildAsync());
    if (switchCount === this.switchCount) this.run(controller);
    else controller.dispose();
  }

  private run(controller: XpBarControllerBase | undefined) {
    if (this.controller) {
      controller?.takeBetFrom(this.controller);
      stopAndDispose(this.controller);
    }
    this.controller = controller;
    controller?.start();
  }
}
