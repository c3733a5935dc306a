import { InvalidOperationException } from '#core/errors';
import type { ResourcePathAttribute } from '#framework/assets/ResourcePathAttribute';
import { TemplateResourcePathAttribute } from '#framework/assets/TemplateResourcePathAttribute';
import type { IDeviceScreen } from '#framework/services/device/DeviceScreen';
import type { ControlClass } from '../controls/ui';
import type { IResourceMetadataUtils, ResourceMetadata } from './IResourceMetadataUtils';

export class ResourceMetadataUtils implements IResourceMetadataUtils {
  getAttribute(type: ControlClass): ResourcePathAttribute {
    const scene = type.scenes.at(-1);
    if (!scene) throw new InvalidOperationException(`${type.name} declares no scene`);
    return new TemplateResourcePathAttribute(scene.path);
  }

  getResourceMetadata(type: ControlClass, ...values: unknown[]): ResourceMetadata {
    const words = values.filter((value) => typeof value === 'string' || typeof value === 'number');
    return { path: this.getAttribute(type).getPath(words) };
  }

  getResourceMetadataWithRatio(type: ControlClass, screen: IDeviceScreen, ...values: unknown[]): ResourceMetadata {
    return this.getResourceMetadata(type, ...values, screen.resourcesRatio.toString());
  }
}
