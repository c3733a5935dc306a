import { BrowserUtils } from '../../platform/web/BrowserUtils';
import { GlDeviceContext } from './GlDeviceContext';

/** The device context of a page, which knows the browser that it runs in. */
export class HtmlDeviceContext extends GlDeviceContext {
  override isSafari = BrowserUtils.INSTANCE.isSafariInside;
}
