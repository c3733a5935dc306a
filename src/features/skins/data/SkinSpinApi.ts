import { json, list } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

export class SkinDTO {
  id = 0;
  claimed = false;
  /** When the skin was won, as Unix time. */
  rewardTs = 0;
}
export class SkinSpinStateDto {
  activeSkinId = 0;
  ownedSkins = list(SkinDTO, []);
  additionalPayload = json();
}

export class SkinSpinApi extends restApi('SkinSpin', {
  getStateModelAsync: get('state-model', SkinSpinStateDto),
  /** Takes a skin that was won. */
  claimAsync: post('claim', SkinSpinStateDto, (skin: number) => ({ skin })),
  /** From now on the bars wear it. */
  setActiveAsync: post('set-active', SkinSpinStateDto, (skin: number) => ({ skin })),
}) {}
export { SkinSpinApi as ISkinSpinApi };
