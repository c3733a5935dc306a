import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ISlotParams } from '../../core/config/ISlotParams';

/** Names the node of the scene over which the touch area is laid. */
export interface ITouchAreaPlaceholderTemplateProvider {
  getTemplate(): string;
}
export const ITouchAreaPlaceholderTemplateProvider = service<ITouchAreaPlaceholderTemplateProvider>(
  'ITouchAreaPlaceholderTemplateProvider',
);

export class DefaultTouchAreaPlaceholderTemplateProvider implements ITouchAreaPlaceholderTemplateProvider {
  private readonly slotParams = inject(ISlotParams);

  getTemplate() {
    return this.slotParams.resourceConvention.iconsHolderName;
  }
}
