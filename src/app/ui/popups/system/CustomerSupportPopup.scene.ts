import { scene } from '#engine/scene/contract';
import { genericPopup } from './GenericPopup.scene';

export const customerSupportPopup = scene({
  ...genericPopup,
  path: 'Popups/General/sceneCustomerSupport.object',
  max: 1,
});
