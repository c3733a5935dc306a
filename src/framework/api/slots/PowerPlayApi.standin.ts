import { answers, playerState } from '#standin/answers';
import { type MachineFeatureStatus, PowerPlayApi } from './PowerPlayApi';

interface Package {
  readonly machineId: number;
  readonly bet: number;
  status: MachineFeatureStatus;
  liquid: number;
}
/** Those that the player has bought and not used up; none at first. */
export const powerPlayPackages = playerState('powerPlayPackages', (): Package[] => []);

export default answers(PowerPlayApi, {
  getPowerPlayInfo: ({ machinePath }, player) => {
    const machineId = Number(/\d+/.exec(machinePath)?.[0] ?? 0);
    const packages = player.state(powerPlayPackages);
    const own = packages.find((one) => one.machineId === machineId);
    return {
      machineId,
      liquid: own?.liquid,
      bets: own && [{ id: 1, value: own.bet }],
      powerPlaySpinsRewards: packages.map(({ machineId, status }) => ({ machineId, status })),
    };
  },
});
