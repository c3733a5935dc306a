import { inject } from '#core/di/inject';
import { int, type RecordClass } from '#core/records/fields';
import type { IFreeSpinsEndPopupDataProvider } from '../../../framework/components/freeSpins/freeSpinsData';
import { EndReSpinPopupDto, type IEndReSpinPopupDataProvider } from '../../../framework/components/reSpins/reSpinsData';
import { IResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import { FreeSpinsEndPopupData } from '../../../framework/core/messages/freeSpinsMessages';
import { MaasSpinResponseDto } from '../../../framework/net/api/maasRecords';
import { IWritableResponseProvider } from '../../../framework/net/routes/WritableResponseProvider';

/** An answer in which the machine service tells what the free spins have won so far. */
export class AccumulatedFreeSpinsDto extends MaasSpinResponseDto {
  freeSpinAccumulatedWin = 0;
  totalFreeSpinCount = int();
}

const noMode = -1;

/** Makes the provider of a machine whose answers are such records. */
export const accumulatedFreeSpinsEnd = (answerType: RecordClass<AccumulatedFreeSpinsDto>) =>
  class implements IFreeSpinsEndPopupDataProvider {
    readonly responseProvider = inject(IWritableResponseProvider(answerType));
    readonly spins = inject(IResponseProvider);

    getPopupData() {
      // A machine that opens after the last free spin has had no such record yet.
      const { freeSpinsAmount, totalFreeSpins } = this.spins.current;
      const { freeSpinAccumulatedWin = freeSpinsAmount, totalFreeSpinCount = totalFreeSpins } =
        this.responseProvider.current ?? {};
      return new FreeSpinsEndPopupData(freeSpinAccumulatedWin, totalFreeSpinCount, noMode);
    }
  };

export class CollapsingWinEndReSpinsPopupDataProvider implements IEndReSpinPopupDataProvider {
  private readonly responseProvider = inject(IResponseProvider);

  getPopupData() {
    const { collapsingWinAmount, totalReSpins } = this.responseProvider.current;
    return new EndReSpinPopupDto(collapsingWinAmount, totalReSpins);
  }
}
