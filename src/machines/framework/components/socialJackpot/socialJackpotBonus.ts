import { inject } from '#core/di/inject';
import { IStartGameResponseProvider } from '../../core/answers/IResponseProvider';
import type { CommunalJackpotBonusDto } from '../../net/api/maasRecords';
import { SpinResponseFeatureExtensions } from '../../net/features/SpinResponseFeatureExtensions';
import {
  CommunalJackpotBonusModel,
  type ISocialJackpotBonusProvider,
} from '../../net/support/ISocialJackpotBonusProvider';

export class SocialJackpotBonusConvertor {
  convertObject(feature: CommunalJackpotBonusDto[]) {
    return new CommunalJackpotBonusModel(feature);
  }
}
export { SocialJackpotBonusConvertor as ISocialJackpotBonusConvertor };

/** Tells of a share of the jackpot that the last spin of the former visit has won. */
export class SocialJackpotStartResponseBonusProvider implements ISocialJackpotBonusProvider {
  private readonly startGameResponseProvider = inject(IStartGameResponseProvider);
  private readonly socialJackpotBonusConvertor = inject(SocialJackpotBonusConvertor);

  get isSocialJackpotBonusExist() {
    return !!this.getSocialJackpotBonusModel()?.isExist();
  }

  getSocialJackpotBonusModel() {
    const { spinResponse } = this.startGameResponseProvider.response;
    return (
      spinResponse &&
      this.socialJackpotBonusConvertor.convertObject(
        SpinResponseFeatureExtensions.getCommunalJackpotBonusFeature(spinResponse),
      )
    );
  }
}
