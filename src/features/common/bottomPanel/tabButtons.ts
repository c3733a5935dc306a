import type { UiController } from '#app/ui/controllers/UiController';
import type { ControlClass } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { type Class, type ClassOf, service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { FeatureGate } from '#framework/assets/FeatureGate';

/** The buttons of the bottom panel. Those of equal priority stand in this order. */
export enum UserCenterTabButtonType {
  None,
  Profile,
  QuestCenter,
  Challenges2,
  Album,
  Snaps,
  Crafting,
  Pet,
  Palace,
  Vurevid,
  ZuviZezoravav,
  MemoryBoardGame,
  DavaZirid,
  HighLimitRoom,
  VipCenter,
}

export class UserCenterTabButtonInfo {
  constructor(
    readonly tabButtonType = UserCenterTabButtonType.None,
    /** A higher one stands further to the left. */
    readonly priority = 0,
    readonly isEnabled = false,
  ) {}
}

/** Runs one button, whose control it puts into its canvas. */
export interface ITabButtonController extends UiController {
  setButtonStateInternalAsync(token: CancellationToken): Promise<void>;
  showButtonTimer(endTime: Date): void;
}

/** It names the view of the button, whose art can be fetched before there is a button. */
export type TabButtonControllerClass = Class<ITabButtonController, []> & {
  readonly settings: { readonly view: ControlClass };
};

/** Every registration gives one button, in each lobby that begins while it is enabled. */
export interface ITabButtonFactory {
  readonly info: UserCenterTabButtonInfo;
  loadAsync(): Promise<TabButtonControllerClass>;
}
export const ITabButtonFactory = service<ITabButtonFactory>('ITabButtonFactory');

/** Makes what a module registers as `ITabButtonFactory`. The controller's code loads only while the feature is on. */
export function tabButtonFactory(
  type: UserCenterTabButtonType,
  gate: ClassOf<FeatureGate>,
  load: ITabButtonFactory['loadAsync'],
  priority = 0,
): new () => ITabButtonFactory {
  return class {
    readonly loadAsync = load;
    private readonly gate = inject(gate);

    get info() {
      return new UserCenterTabButtonInfo(type, priority, this.gate.isFeatureEnabled);
    }
  };
}
