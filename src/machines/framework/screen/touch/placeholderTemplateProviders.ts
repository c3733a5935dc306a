import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { IMultiEngineSlotParams } from '../../core/config/IMultiEngineSlotParams';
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

export class MultiEngineTouchAreaPlaceholderTemplateProvider implements ITouchAreaPlaceholderTemplateProvider {
  private readonly slotParams = inject(IMultiEngineSlotParams);

  constructor(private readonly cheatIconHolderIndex = 0) {}

  protected get engineIndex() {
    return this.cheatIconHolderIndex;
  }

  getTemplate() {
    const { iconsHolderName } = this.slotParams.params[this.engineIndex]!.resourceConvention;
    return iconsHolderName.replace('{0}', `${this.cheatIconHolderIndex}`);
  }
}

export class FirstEngineTouchAreaPlaceholderTemplateProvider extends MultiEngineTouchAreaPlaceholderTemplateProvider {
  protected override get engineIndex() {
    return 0;
  }
}
