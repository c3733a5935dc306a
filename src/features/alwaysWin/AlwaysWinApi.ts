import { list } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';
import { MachineAvailabilityInfo, SymbolCombination } from '#framework/api/slots/alwaysWinRecords';

export class AwmConfiguration {
  payTable = list(SymbolCombination, []);
}
export class AwmSpin {
  reward = 0;
  golden = false;
}
/** All spins of the day at once. The server has paid them. */
export class AwmSpinAnswer {
  extensionReward = 0;
  spins = list(AwmSpin, []);
}
export const totalWinOf = ({ extensionReward, spins }: AwmSpinAnswer) =>
  spins.reduce((sum, { reward }) => sum + reward, extensionReward);

export class AlwaysWinApi extends restApi('AlwaysWinMachine', {
  getStatusAsync: get('status', MachineAvailabilityInfo),
  getConfigurationAsync: get('configuration', AwmConfiguration),
  spinAsync: post('spin', AwmSpinAnswer, (requestGUID: string) => ({ requestGUID })),
}) {}
