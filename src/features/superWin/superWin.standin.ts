import { answers } from '#standin/answers';
import { intoMachine, playable } from '#standin/features';
import { SuperWinApi } from './SuperWinService';

export default [
  answers(SuperWinApi, {
    getSettingsAsync: () => ({ supportedMachineIds: [900, 317, 253], eligibleGroups: ['everybody'] }),
  }),
  playable({
    name: 'Super win',
    level: 5,
    where: 'At the left of the machines that can bring one, such as the first in the lobby',
    way: [...intoMachine, { see: 'SuperWinIndicator' }],
    switches: [],
  }),
];
