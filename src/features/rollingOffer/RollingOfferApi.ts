import { nothing, post, restApi } from '#framework/api/pipeline/restApi';

export class RollingOfferApi extends restApi('RollingOffer', {
  /** Books a step that costs nothing. A repeat books nothing more. */
  claimFreeStepAsync: post('claim-free-step', nothing, (offerId: string, optionId: number) => ({ offerId, optionId })),
}) {}
