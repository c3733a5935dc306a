import { JackpotPanelFillComponent, JackpotWinComponent } from '../../../framework/components/jackpots/panelComponents';
import {
  IconAnimationsComponent,
  LandingAnimatorsComponent,
} from '../../../framework/components/landing/landingComponents';
import type { ComponentClass, ISlotBootstrapper } from '../../../framework/core/components/SlotBootstrapper';
import { MaasModuleComponent } from '../../../framework/net/maas/MaasModuleComponent';
import { AspectRatioScaleComponent } from '../../../framework/screen/scene/AspectRatioScaleComponent';
import { BonusComponent } from '../../../framework/wins/spins/BonusComponent';
import { FreeSpinsComponent } from '../../../framework/wins/spins/FreeSpinsComponent';
import { RegularSpinComponent } from '../../../framework/wins/spins/RegularSpinComponent';
import { ScatterComponent } from '../../../framework/wins/spins/ScatterComponent';
import { WildActivatorComponent } from '../../../framework/wins/wilds/WildActivatorComponent';

/** The components that show the spins of a machine without an action plan, in their order. */
export const spinComponents = [RegularSpinComponent, BonusComponent, ScatterComponent, FreeSpinsComponent];

/** Edits of the list that many machines make. Each returns the list. */
export class SlotComponentsExtensions {
  /** Moves the spin components, in their order, right behind the anchor. */
  static moveAnimationsAfter(bootstrapper: ISlotBootstrapper, anchor: ComponentClass) {
    for (const component of spinComponents.toReversed()) bootstrapper.moveAfter(component, anchor);
    return bootstrapper;
  }
  /** The start of most lists: no wild activator, and the landing animations before any popup. */
  static applyCommonStart(bootstrapper: ISlotBootstrapper) {
    return this.addLandingComponents(bootstrapper.removeComponent(WildActivatorComponent));
  }

  static addLandingComponents(bootstrapper: ISlotBootstrapper) {
    return bootstrapper.insertChain(AspectRatioScaleComponent, IconAnimationsComponent, LandingAnimatorsComponent);
  }

  /** Their services come with `JackpotPanelModule`. */
  static addDefaultJackpotComponents(bootstrapper: ISlotBootstrapper) {
    return bootstrapper.addComponent(JackpotWinComponent).addComponent(JackpotPanelFillComponent);
  }
  static configureMaasComponents(bootstrapper: ISlotBootstrapper) {
    return bootstrapper.addComponent(MaasModuleComponent);
  }
}
