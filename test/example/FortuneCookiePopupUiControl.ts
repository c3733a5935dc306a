import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { formatComposite } from '#engine/text/numericPattern';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { fortuneCookiePopup } from './FortuneCookie.scene';
import type { CookieJar, Fortune } from './FortuneCookieApi';

const clicks = { crackClicked: 'openBtn', collectClicked: 'collectBtn', closeClicked: 'closeBtn' } as const;

export class FortuneCookiePopupUiControl extends ui(PopupV3Layout, fortuneCookiePopup, clicks) {
  private readonly jarPattern = this.nodes.jarText.text;

  showJar({ cookies, spinsToNext }: CookieJar) {
    this.nodes.jarText.text = formatComposite(this.jarPattern, cookies, spinsToNext);
    if (cookies > 0) this.openBtn_Up();
    else this.openBtn_Dis();
  }

  showFortuneAsync({ saying, coins }: Fortune, token: CancellationToken) {
    this.nodes.sayingText.text = saying;
    this.nodes.coinsText.text = TypeExtensions.toCommaSeparatedString(coins);
    return this.cookieStates_Cracked_Async(token);
  }
}
