import { DAY } from '#core/dates';
import { answers } from '#standin/answers';
import { MachineIndicatorApi } from './MachineIndicatorApi';

export default answers(MachineIndicatorApi, {
  getIndicatorsStateAsync: (_fields, { now }) => ({
    indicators: [{ machineId: 105, type: 'HOT', remainingMillis: DAY - (now % DAY) }],
  }),
});
