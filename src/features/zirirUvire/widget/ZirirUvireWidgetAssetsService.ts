import { record } from '#core/records/fields';
import { FeatureDynamicAssetsService } from '#framework/assets/dynamic/FeatureDynamicAssetsService';

export class ZirirUvireWidgetItems {
  widgetProfileImage = '';
  toasterLogoImage = '';
  mainButtonSmallImage = '';
}
export class ZirirUvireWidgetArt {
  items = record(ZirirUvireWidgetItems);
}
export class ZirirUvireWidgetTexts {
  toasterLabelText = '';
}

/** The widget's pictures, and the one row of its texts. */
export class ZirirUvireWidgetAssetsService extends FeatureDynamicAssetsService<
  ZirirUvireWidgetArt,
  ZirirUvireWidgetTexts
> {
  constructor() {
    super(['Art_Widget', ZirirUvireWidgetArt], ['Config_Widget', ZirirUvireWidgetTexts]);
  }

  assetsNotValid({ items }: ZirirUvireWidgetArt, texts: readonly ZirirUvireWidgetTexts[]): boolean {
    if (!items || texts.length !== 1) return true;
    const { widgetProfileImage, toasterLogoImage, mainButtonSmallImage } = items;
    return !(widgetProfileImage && toasterLogoImage && mainButtonSmallImage && texts[0]!.toasterLabelText);
  }
}
