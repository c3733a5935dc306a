import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { IReelEngine } from '../engine/IReelEngine';
import { type IActivationController, ReelEnginesActivationController } from './activationControllers';

export interface ISlotSwitchActionBuilder {
  getSwitchAction(mode: number): AbstractIntervalAction;
}
export const ISlotSwitchActionBuilder = service<ISlotSwitchActionBuilder>('ISlotSwitchActionBuilder');

/** Moves a machine between its slot modes, each of which has its own reel engines and scene objects. */
export interface ISlotSwitcher extends ISlotSwitchActionBuilder {
  readonly currentMode: number;
  initialize(): void;
  switch(mode: number): void;
  switchAsync(mode: number, token?: CancellationToken): Promise<void>;
}
export const ISlotSwitcher = service<ISlotSwitcher>('ISlotSwitcher');

export interface IMultiModeSlotSwitcher {
  readonly currentModes: readonly number[];
  switch(modes: number | readonly number[]): void;
  switchAsync(modes: number | readonly number[], token?: CancellationToken): Promise<void>;
}
export const IMultiModeSlotSwitcher = service<IMultiModeSlotSwitcher>('IMultiModeSlotSwitcher');

export interface ISlotModeSwitchConfig {
  readonly regularSlotMode: number;
  readonly freeSpinSlotMode: number;
  readonly respinSlotMode: number;
}
export const ISlotModeSwitchConfig = service<ISlotModeSwitchConfig>('ISlotModeSwitchConfig');

export interface ISlotModeEnginesConfig {
  getModeEngineIndexes(mode: number): readonly number[];
}
export const ISlotModeEnginesConfig = service<ISlotModeEnginesConfig>('ISlotModeEnginesConfig');

export type ISlotSwitchEngineConfig = Omit<ISlotModeSwitchConfig, 'freeSpinSlotMode'> & ISlotModeEnginesConfig;
export const ISlotSwitchEngineConfig = service<ISlotSwitchEngineConfig>('ISlotSwitchEngineConfig');

/** A machine's switcher adds one activation controller for each of its modes in `initialize`. */
export abstract class SlotSwitcherBase implements ISlotSwitcher {
  currentMode = 0;
  protected readonly activationControllers: IActivationController[] = [];

  abstract initialize(): void;

  switch(mode: number) {
    this.currentMode = mode;
    this.activateOnly([mode]);
  }

  async switchAsync(mode: number, token?: CancellationToken) {
    this.currentMode = mode;
    for (const controller of this.activationControllers) {
      await (controller.mode === mode ? controller.activateAsync(token) : controller.deactivateAsync(token));
    }
  }

  getSwitchAction(mode: number): AbstractIntervalAction {
    const steps = this.activationControllers.map((controller) =>
      controller.mode === mode ? controller.getActivateAction() : controller.getDeactivateAction(),
    );
    return new SequenceInterval([new FuncIntervalAction(() => (this.currentMode = mode)), ...steps]);
  }

  /** Gives each engine a mode of its own. */
  protected addModeOfEach(reelEngines: readonly IReelEngine[]) {
    for (const [mode, engine] of reelEngines.entries()) {
      this.activationControllers.push(new ReelEnginesActivationController(mode, [engine]));
    }
  }

  protected activateOnly(modes: readonly number[]) {
    for (const controller of this.activationControllers) {
      if (modes.includes(controller.mode)) controller.activate();
      else controller.deactivate();
    }
  }
}

/** A switcher whose activation controllers are all of one class. */
export abstract class ActionSlotSwitcher<A extends unknown[] = unknown[]> extends SlotSwitcherBase {
  constructor(private readonly controllerClass: new (...values: A) => IActivationController) {
    super();
  }

  protected addMode(...values: A) {
    this.activationControllers.push(new this.controllerClass(...values));
  }
}

/** Has several modes on at once. */
export abstract class MultiModeSlotSwitcherBase extends SlotSwitcherBase implements IMultiModeSlotSwitcher {
  currentModes: readonly number[] = [];

  override switch(modes: number | readonly number[]) {
    this.currentModes = [modes].flat();
    this.currentMode = this.currentModes[0] ?? this.currentMode;
    this.activateOnly(this.currentModes);
  }

  override async switchAsync(modes: number | readonly number[]) {
    this.switch(modes);
  }
}
