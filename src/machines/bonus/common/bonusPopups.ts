import { IUiControlFactory, type UiControlClass } from '#app/ui/controls/IUiControlFactory';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { NamedJackpot } from '../../framework/components/jackpots/NamedJackpot';
import { FeaturePopup } from '../../framework/components/popups/FeaturePopup';
import { type PopupViewClass, UntypedPopupLayout } from '../../framework/components/popups/FeaturePopupLayout';
import { requiredNode } from '../../framework/components/requiredNode';
import {
  choosePopup343,
  jackpotPopup,
  jackpotPopup343,
  totalWinPopup,
  winPopup290,
  winPopup310,
  winPopup343,
} from './Bonuses.scene';

export const jackpotName = (jackpot: NamedJackpot) => (NamedJackpot[jackpot] ?? '').toUpperCase();

export abstract class BonusWinPopup extends UntypedPopupLayout {
  setTotalWin(totalWin: number) {
    this.setWin(totalWin);
  }

  setWinAmount(words: string) {
    requiredNode(this.rootNode, TextRendererNode, 'winTxt').text = words;
  }

  setCaption(words: string) {
    requiredNode(this.rootNode, TextRendererNode, 'caption').text = words;
  }
}
export class BonusTotalWinPopup extends ui(BonusWinPopup, totalWinPopup) {}
export class BonusJackpotPopup extends ui(BonusWinPopup, jackpotPopup) {}
export class Bonus290WinPopup extends ui(BonusWinPopup, winPopup290) {}
export class Bonus310WinPopup extends ui(BonusWinPopup, winPopup310) {}
export class Bonus343ChoosePopup extends ui(UntypedPopupLayout, choosePopup343) {}
export class Bonus343JackpotPopup extends ui(BonusWinPopup, jackpotPopup343) {
  show(levelAmount: number, jackpot: NamedJackpot) {
    this.setTotalWin(levelAmount);
    this.setCaption(jackpotName(jackpot));
  }
}
export class Bonus343WinPopup extends ui(UntypedPopupLayout, winPopup343) {
  override initializeComponents() {
    this.nodes.back_button.clicked.add(() => this.dismiss(), this);
    super.initializeComponents();
  }

  show(coins: number) {
    this.setNumber('totalwin_text', coins);
  }
}

/** Its popup is filled from properties that the game sets through the builder, and closes when the controller stops. */
export abstract class BonusPopupControllerBase<V extends UntypedPopupLayout> extends FeaturePopup<V> {
  skinId: number | undefined;
  private readonly controlFactory = inject(IUiControlFactory);

  constructor(private readonly clsTPopup: PopupViewClass<V>) {
    super(clsTPopup);
  }

  protected override createUiControlAsync() {
    const place = { token: this.disposeToken, pathValues: this.skinId === undefined ? [] : [this.skinId] };
    return this.controlFactory.createAndInitializeAsync(this.clsTPopup as UiControlClass<V>, place);
  }
}
export abstract class BonusPopupController<V extends UntypedPopupLayout> extends BonusPopupControllerBase<V> {
  protected customizePopup(_popup: V) {}
}
const bonusPopup = <V extends UntypedPopupLayout>(view: PopupViewClass<V>): new () => BonusPopupController<V> =>
  class extends BonusPopupController<V> {
    constructor() {
      super(view);
    }
  };

export class BonusTotalWinPopupController extends bonusPopup(BonusTotalWinPopup) {
  totalWin = 0;
  caption = 'You have won';

  protected override customizePopup(popup: BonusWinPopup) {
    popup.setTotalWin(this.totalWin);
    popup.setCaption(this.caption);
  }
}
export class BonusJackpotPopupController extends bonusPopup(BonusJackpotPopup) {
  jackpot = NamedJackpot.None;
  amount = 0;

  protected override customizePopup(popup: BonusWinPopup) {
    popup.setTotalWin(this.amount);
    popup.setCaption(jackpotName(this.jackpot));
  }
}
export class Bonus290WinPopupController extends bonusPopup(Bonus290WinPopup) {
  winAmount = 0;

  protected override customizePopup(popup: BonusWinPopup) {
    popup.setTotalWin(this.winAmount);
  }
}
export class Bonus310WinPopupController extends bonusPopup(Bonus310WinPopup) {
  winAmount = 0;

  protected override customizePopup(popup: BonusWinPopup) {
    popup.setWinAmount(TypeExtensions.toCommaSeparatedString(this.winAmount));
  }
}
export class Bonus343ChoosePopupController extends bonusPopup(Bonus343ChoosePopup) {}
export class Bonus343JackpotPopupController extends bonusPopup(Bonus343JackpotPopup) {
  jackpot = 0;
  levelAmount = 0;

  protected override customizePopup(popup: Bonus343JackpotPopup) {
    popup.show(this.levelAmount, this.jackpot);
  }
}
export class Bonus343WinPopupController extends bonusPopup(Bonus343WinPopup) {
  coins = 0;

  protected override customizePopup(popup: Bonus343WinPopup) {
    popup.show(this.coins);
  }
}
