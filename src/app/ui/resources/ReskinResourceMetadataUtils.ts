import { inject } from '#core/di/inject';
import { IContentNodeProvider } from '#engine/content/IContentNodeProvider';
import type { ResourcePathAttribute } from '#framework/assets/ResourcePathAttribute';
import { IFaceliftFeatureChecker } from '#framework/services/switches/FaceliftFeatureChecker';
import type { ControlClass } from '../controls/ui';
import { ReskinResourcePathAttribute } from './ReskinResourcePathAttribute';
import { ResourceMetadataUtils } from './ResourceMetadataUtils';

export class ReskinResourceMetadataUtils extends ResourceMetadataUtils {
  private readonly faceliftFeatureChecker = inject(IFaceliftFeatureChecker);
  private readonly contentProvider = inject(IContentNodeProvider);

  constructor(private readonly namePostfix: string) {
    super();
  }

  override getAttribute(type: ControlClass): ResourcePathAttribute {
    const attribute = super.getAttribute(type);
    if (!this.faceliftFeatureChecker.faceliftEnabled) return attribute;
    return new ReskinResourcePathAttribute(this.namePostfix, attribute, this.contentProvider);
  }
}
