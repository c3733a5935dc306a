import { enumOf, json, list, record } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { CashbackCategoryTypes, CashbackCategoryTypesTools } from '#framework/enums/CashbackCategoryTypes';
import { CashbackWheelStatusChanged } from '../../common/cashback/zazoRecords';

/** All that the server knows of the wheel. Times are the milliseconds that are left. */
export class ZazoWheelState extends CashbackWheelStatusChanged {
  multipliers = list(Number, []);
  activeTimeLeft = 0;
  decliningTimeLeft = 0;
  firstTimeUserExperience = false;
}

class ZazoUserState {
  /** What the spin has won. */
  lastSpin = 0;
}
/** A spin has won something for one of the cashbacks. */
export class CashbackGoalProgressed {
  static readonly KEY = 'Cashback.GoalProgressed';

  categoryType = enumOf(CashbackCategoryTypesTools, CashbackCategoryTypes.LoseSpin);
  goal = json();
  userState = record(ZazoUserState);
}

/** Spin and collection answer with the state that follows. */
export class ZazoService extends restApi('Zazo', {
  getZazoWheelState: get('zazo-wheel-state', ZazoWheelState),
  spinAsync: post('spin', ZazoWheelState, (requestGUID: string) => ({ requestGUID })),
  collectAsync: post('collect', ZazoWheelState, (requestGUID: string) => ({ requestGUID })),
}) {}
export { ZazoService as IZazoService };
