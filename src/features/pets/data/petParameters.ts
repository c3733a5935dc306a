import type { GamePassUserStateModel } from '#app/services/gamePass/GamePassUserStateModel';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import type { RewardWheelWedge } from '#framework/api/wheels/wheelRecords';
import type { WheelType } from '#framework/enums/WheelType';
import type { WheelInfo, WheelParameters } from '../../common/progress/wheel/WheelScreenControllerBase';
import type { IPetWalkthroughInfoProvider } from '../walkthrough/petWalkthroughServices';
import { type PetAccessoryStatus, PetJackpotType, PetJackpotTypeTools, PetStorePageState } from './petEnums';
import type { PetAccessoryModel, PetCharacterModel, PetClubProgressModel } from './petModels';

// What the controllers of the pets are made with.

export class PetProgressPanelControllerParams {
  constructor(
    readonly defaultMilestonesHolder: ContainerNode,
    readonly passMilestonesHolder: ContainerNode,
    readonly tooltipHolder: ContainerNode,
    readonly progressModel: PetClubProgressModel,
    readonly isWalkthroughAvailable = false,
  ) {}
}

/** The places for prizes on the popup of a milestone. */
export class PetRewardContainers {
  basicRewardsContainers: readonly ContainerNode[] = [];
  /** For the prizes that are shown again beside the pass. */
  basicRewardsCloneContainers: readonly ContainerNode[] = [];
  sweetPassRewardsContainers: readonly ContainerNode[] = [];
}

export class PetStoreItemParams {
  constructor(
    readonly accessory: PetStoreItem,
    readonly petClubProgressModel: PetClubProgressModel | undefined,
    readonly petStorePageState = PetStorePageState.StoreRoomPage,
    readonly equippedAccessories: readonly PetAccessoryModel[] = [],
  ) {}
}

/** An accessory on the shelves of the store. */
export class PetStoreItem {
  constructor(
    readonly accessoryId: number,
    /** The text of a `PetAccessoryType`. */
    readonly type: string,
    readonly status: PetAccessoryStatus,
    /** The time at which a special one is taken out of the store. */
    readonly endDate?: Date,
  ) {}
}

export class PetHappinessMeterParams {
  constructor(private readonly walkthrough: Pick<IPetWalkthroughInfoProvider, 'available'>) {}

  /** The walkthrough shows the meter, which ignores presses meanwhile. */
  get isWalkthrough() {
    return this.walkthrough.available;
  }
}

export class PetWorldMapParams {
  constructor(
    readonly petDataModels: readonly PetCharacterModel[] | undefined,
    readonly progressModel: PetClubProgressModel | undefined,
  ) {}
}

/** The wheel's nodes, by wedge. */
export class PetWheelSectorsView {
  constructor(
    readonly sectors: readonly ControlNode[],
    readonly coinsNodes: readonly TextRendererNode[],
    readonly rewardNodes: readonly ContainerNode[],
    readonly diamondCoinsNodes: readonly TextRendererNode[],
  ) {}
}

export interface PetWheelParameters extends WheelParameters {
  readonly type: WheelType;
  readonly wheelInfo: WheelInfo;
  readonly clubLevel: number;
  readonly gamePassUserStateModel?: GamePassUserStateModel;
  /** The wheel lies on the lane of a pass that the player does not have. */
  readonly isSweetPassLocked: boolean;
  readonly isReCompletionWheel: boolean;
  readonly nextWheelInfo?: WheelInfo;
  /** The player has not won a spin yet, and only looks. */
  readonly isPreview: boolean;
}

/** Tests on the numbers of prizes that a milestone gives on its two lanes. */
export class PetRewardsHelper {
  static hasOnlyOneDefaultReward = (defaults: number, passes: number) => defaults === 1 && passes === 0;
  static hasOnlyOneSweetPassReward = (defaults: number, passes: number) => defaults === 0 && passes === 1;
  static hasBothDefaultAndSweetPassRewards = (defaults: number, passes: number) => defaults !== 0 && passes !== 0;
  static hasOnlyDefaultRewards = (defaults: number, passes: number) => defaults > 0 && passes === 0;
  static hasOnlySweetPassRewards = (defaults: number, passes: number) => defaults === 0 && passes > 0;
  static hasOneDefaultAndOneSweetPassReward = (defaults: number, passes: number) => defaults === 1 && passes === 1;
  static hasMoreThanOneDefaultOrSweetPassRewards = (defaults: number, passes: number) => defaults > 1 || passes > 1;
}

type Wedge = Pick<RewardWheelWedge, 'jackpotType'>;
const jackpotTypeOf = ({ jackpotType }: Wedge) => PetJackpotTypeTools.fromText(jackpotType, PetJackpotType.Unknown);
export class PetWheelExtensions {
  static isJackpot = (wedge: Wedge) => jackpotTypeOf(wedge) === PetJackpotType.Regular;
  static isDiamond = (wedge: Wedge) => jackpotTypeOf(wedge) === PetJackpotType.Diamond;
}
