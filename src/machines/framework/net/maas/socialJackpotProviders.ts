import { inject } from '#core/di/inject';
import { type CommunalJackpotBonusDto, MaasSpinResponseDto } from '../api/maasRecords';
import { DtoMapper } from '../conversion/DtoMapper';
import { IWritableResponseProvider } from '../routes/WritableResponseProvider';
import { CommunalJackpotBonusModel, type ISocialJackpotBonusProvider } from '../support/ISocialJackpotBonusProvider';

export class SocialJackpotBonusProvider extends DtoMapper<
  readonly CommunalJackpotBonusDto[],
  CommunalJackpotBonusModel
> {
  protected readonly modelType = CommunalJackpotBonusModel;

  map(source: readonly CommunalJackpotBonusDto[], model: CommunalJackpotBonusModel) {
    model.bonuses.push(...source);
  }
}

/** Before the machine's first answer there is no bonus. */
export class SocialJackpotMaasServiceBonusProvider implements ISocialJackpotBonusProvider {
  private readonly communalJackpotBonusProvider = inject(IWritableResponseProvider(MaasSpinResponseDto));
  private readonly bonusMapper = inject(SocialJackpotBonusProvider);

  get isSocialJackpotBonusExist() {
    return this.getSocialJackpotBonusModel()?.isExist() ?? false;
  }

  getSocialJackpotBonusModel() {
    const { current } = this.communalJackpotBonusProvider;
    return current && this.bonusMapper.convertObject(current.communalJackpotsBonusModel);
  }
}
