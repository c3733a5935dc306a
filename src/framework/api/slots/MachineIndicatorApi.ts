import { list, string } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { get, restApi } from '../pipeline/restApi';

/** A mark on a machine's icon. */
export class MachineIndicatorDto {
  machineId = 0;
  type = string();
  remainingMillis = 0;
}

export class MachineIndicatorsStateResponse {
  indicators = list(MachineIndicatorDto, []);
}

export class MachineIndicatorApi extends restApi(ServerType.MachineIndicator, {
  getIndicatorsStateAsync: get('public/state', MachineIndicatorsStateResponse),
}) {}
export { MachineIndicatorApi as IMachineIndicatorApi };
