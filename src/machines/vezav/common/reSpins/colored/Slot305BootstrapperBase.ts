import { CashIconsValueComponent } from '../../../../framework/components/cash/CashIconsValueComponent';
import { RespinCounterPanelComponent } from '../../../../framework/components/counters/counterPanels';
import { JackpotElementsComponent } from '../../../../framework/components/jackpots/elements/elementUpdaters';
import { SocialJackpotConstants } from '../../../../framework/components/socialJackpot/socialJackpotNames';
import { SwitcherInitComponent } from '../../../../framework/components/switchers/SwitcherInitComponent';
import { ButtonStateTooltipComponent } from '../../../../framework/components/tooltips/tooltipComponents';
import { DefaultReelEngineSelector } from '../../../../framework/reels/components/engineComponents';
import { RandomWinSoundComponent } from '../../../../framework/wins/sounds/winSounds';
import { SlotComponentsExtensions } from '../../assembly/SlotComponentsExtensions';
import { StandardSlotBootstrapper } from '../../assembly/StandardSlotBootstrapper';

/** Explains the game when its info button is pressed. */
export class Slot305InfoTooltipComponent extends ButtonStateTooltipComponent {
  protected override readonly tooltipId = 'info_tooltip';
}

/** Explains the jackpots when their button is pressed, and never by itself. */
export class Slot305JackpotTooltipComponent extends ButtonStateTooltipComponent {
  protected override readonly tooltipId = 'jackpot_tooltip';
  protected override readonly buttonId = 'btn_jackpot';

  override get showOnStartCondition() {
    return false;
  }
}

/** The list of components for machines whose re-spins come in two colours. */
export class Slot305BootstrapperBase extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(DefaultReelEngineSelector, [0])
      .addComponents(
        RespinCounterPanelComponent,
        SwitcherInitComponent,
        CashIconsValueComponent,
        JackpotElementsComponent,
        Slot305InfoTooltipComponent,
        Slot305JackpotTooltipComponent,
        RandomWinSoundComponent,
      );
    SlotComponentsExtensions.addSocialJackpotComponents(list, SocialJackpotConstants.SLOT_305_MEGA_JACKPOT);
  }
}
