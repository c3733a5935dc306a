import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import { StageParams } from './StageParams';

export class SecretStoreStageParams extends StageParams {
  constructor(readonly inAppMessages: readonly InAppMessage[]) {
    super();
  }
}
