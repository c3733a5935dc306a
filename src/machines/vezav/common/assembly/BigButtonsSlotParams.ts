import { SeparatedResourceNameConvention } from '../../../framework/core/config/resourceConventions';
import { FooterType, type IconDescr, StandardSlotParams } from '../../../framework/core/config/StandardSlotParams';

export class BigButtonsSlotParams extends StandardSlotParams {
  override footerType = FooterType.BigButtons;
  override scatterIcons: IconDescr[] = [];

  override createResourceConvention() {
    return new SeparatedResourceNameConvention();
  }
}
