import { JackpotPanelFillComponent, JackpotWinComponent } from '../../../framework/components/jackpots/panelComponents';
import {
  IconAnimationsComponent,
  LandingAnimatorsComponent,
} from '../../../framework/components/landing/landingComponents';
import {
  SocialJackpotPanelComponent,
  SocialJackpotWinComponent,
} from '../../../framework/components/socialJackpot/socialJackpotComponents';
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

  /** The name is that under which the machine's `SocialJackpotPanelModule` has registered the jackpot. */
  static addSocialJackpotComponents(bootstrapper: ISlotBootstrapper, name: string) {
    return bootstrapper
      .addComponent(SocialJackpotPanelComponent, [name])
      .addComponent(SocialJackpotWinComponent, [name]);
  }

  /** A social jackpot stands beside the machine's other jackpots, whose services come with `JackpotPanelModule`. */
  static addCommonSocialJackpotComponents(bootstrapper: ISlotBootstrapper) {
    return this.addDefaultJackpotComponents(bootstrapper);
  }

  static replaceSocialJackpotComponentsWithDifferentName(
    bootstrapper: ISlotBootstrapper,
    oldName: string,
    newName: string,
  ) {
    for (const component of [SocialJackpotPanelComponent, SocialJackpotWinComponent]) {
      if (bootstrapper.valuesOf(component)?.[0] === oldName) bootstrapper.setValues(component, [newName]);
    }
    return bootstrapper;
  }

  static configureMaasComponents(bootstrapper: ISlotBootstrapper) {
    return bootstrapper.addComponent(MaasModuleComponent);
  }
}
