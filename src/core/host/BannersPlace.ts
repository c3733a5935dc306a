import { md5 } from '../hashes';
import { ExternalApiBase } from './ExternalApiBase';

/** The strip of the web page, outside the canvas, in which the host shows banners. */
export class BannersPlace {
  private static lastHash: string | undefined;
  private static areShown = false;
  private static isDimmed = false;
  private static isDimmedByPopup = false;

  static setBanners(banners: readonly unknown[]) {
    const hash = md5(JSON.stringify(banners));
    if (hash === this.lastHash) return;
    this.lastHash = hash;
    this.areShown = banners.length > 0;
    ExternalApiBase.instance.setBanners(banners);
    if (this.isDimmed) ExternalApiBase.instance.dimmBannerPlace(true);
  }

  /** Dims or brightens the strip. If a popup dimmed it, only a popup can brighten it again. */
  static dimmBannerPlace(dim: boolean, byPopup = false) {
    if (byPopup) this.isDimmedByPopup = dim;
    else if (this.isDimmedByPopup) return;
    this.isDimmed = dim;
    if (this.areShown) ExternalApiBase.instance.dimmBannerPlace(dim);
  }
}
