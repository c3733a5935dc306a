import type { ISlotStateListener } from '#app/stages/slot/ISlotStateListener';
import type { Controller } from '#core/controllers/Controller';
import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { GameFeatureManager } from '../bets/GameFeatureManager';

// What the slot stage starts around a machine. Each is optional: without it, its step does nothing.

export interface ISuperWinIndicatorLauncher {
  initializeAsync(
    betManager: GameFeatureManager,
    machineId: number,
    stateListener: ISlotStateListener,
    holder: ContainerNode,
    token: CancellationToken,
  ): Promise<void>;
}
export const ISuperWinIndicatorLauncher = service<ISuperWinIndicatorLauncher>('ISuperWinIndicatorLauncher');

export class PetCommonToasterParams {
  constructor(
    readonly holder: ContainerNode,
    readonly token: CancellationToken,
    readonly isSidePanel: boolean,
    readonly machineId: number,
  ) {}
}
export interface IPetToasterLauncher {
  initializePetToasterAsync(parameters: PetCommonToasterParams): Promise<void>;
}
export const IPetToasterLauncher = service<IPetToasterLauncher>('IPetToasterLauncher');

export interface ISlotSkins {
  isUnlockedAsync(token: CancellationToken): Promise<boolean>;
  applyActiveSkinAsync(isForced: boolean, token: CancellationToken): Promise<void>;
  handleException(error: unknown): void;
  /** The stage starts the controller of the skin button, and ends it. */
  createButtonControllerAsync(holder: ContainerNode, token: CancellationToken): Promise<Controller>;
}
export const ISlotSkins = service<ISlotSkins>('ISlotSkins');

export interface IJackpotBetController {
  trySetTotalBet(betManager: GameFeatureManager, totalBet: number): void;
}
export const IJackpotBetController = service<IJackpotBetController>('IJackpotBetController');

export interface IBaseGameSkuButtonPaymentController {
  initMachineButtonAsync(machineId: number, placeholder: ContainerNode, token: CancellationToken): Promise<void>;
}
export const IBaseGameSkuButtonPaymentController = service<IBaseGameSkuButtonPaymentController>(
  'IBaseGameSkuButtonPaymentController',
);

export interface ISlotContestsController {
  readonly playNewContest: Signal<[machineId: number]>;
  readonly playGame: Signal<[machineId: number]>;
  readonly login: Signal;
  run(): void;
}
export const ISlotContestsController = service<ISlotContestsController>('ISlotContestsController');

export class PowerPlaySlotControllerParams {
  constructor(
    readonly machineId: number,
    readonly token: CancellationToken,
  ) {}
}
export interface ISlotPowerPlay {
  /** Whether a package of spins is sold for the machine. */
  isInPaymentPageAsync(machineId: number): Promise<boolean>;
  isActive(machineId: number): boolean;
  removeSession(machineId: number): void;
  initializePopupLauncherAsync(machineId: number): Promise<void>;
  initializeSlotLauncher(parameters: PowerPlaySlotControllerParams): void;
}
export const ISlotPowerPlay = service<ISlotPowerPlay>('ISlotPowerPlay');

export class QuestSidePanelControllerParams {
  constructor(
    readonly holder: ContainerNode,
    readonly coinsAnimationContainer: ContainerNode,
  ) {}
}
export interface IQuestIndicatorLauncher {
  initializeQuestPanelAsync(parameters: QuestSidePanelControllerParams): Promise<void>;
}
export const IQuestIndicatorLauncher = service<IQuestIndicatorLauncher>('IQuestIndicatorLauncher');

/** Shows the missions in their place, until the token is cancelled. */
export interface IMissionIndicatorLauncher {
  initializeAsync(machineId: number, holder: ContainerNode, token: CancellationToken): Promise<void>;
}
export const IMissionIndicatorLauncher = service<IMissionIndicatorLauncher>('IMissionIndicatorLauncher');

export enum Challenges2IndicatorMode {
  Lobby,
  Machine,
  /** It stands on a page that explains the quests. */
  Walkthrough,
  /** It was bought on the page of another feature. */
  Feature,
}
export interface IChallenges2IndicatorManager {
  initializeIndicatorAsync(
    holder: ContainerNode,
    isInLobby: boolean,
    coinsAnimationContainer: ContainerNode,
    mode: Challenges2IndicatorMode,
  ): Promise<void>;
}
export const IChallenges2IndicatorManager = service<IChallenges2IndicatorManager>('IChallenges2IndicatorManager');
