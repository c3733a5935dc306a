import { rows } from '#core/records/fields';
import { type TriggerType, TriggerTypeTools } from '../../enums/TriggerType';
import { get, nothing, orNone, post, restApi } from '../pipeline/restApi';
import { PersonalOfferModel } from './PersonalOfferModel';

const offers = rows.of(PersonalOfferModel);

export class PersonalOffersV3Api extends restApi('PersonalOffersV3', {
  getActiveOffersAsync: orNone(get('active-offers', offers, (types: readonly number[]) => ({ types }))),
  triggerOffersAsync: post(
    'trigger-offers',
    offers,
    (trigger: TriggerType, parameters: Readonly<Record<string, unknown>> | undefined) => ({
      trigger: TriggerTypeTools.toText(trigger),
      parameters,
    }),
    { json: true },
  ),
  cancelOfferAsync: post('cancel-offer', nothing, (offerId: string) => ({ offerId })),
  viewOfferAsync: post('view-offer', nothing, (offerId: string) => ({ offerId })),
}) {}
export { PersonalOffersV3Api as IPersonalOffersV3Service };
