import { CredentialTypeTools } from '#framework/enums/CredentialType';
import { FeatureType, FeatureTypeTools } from '#framework/enums/FeatureType';
import { MachineCheatStepType } from '#framework/enums/MachineCheatStepType';
import { CheatSupportedService } from '#framework/services/cheats/cheatRecords';
import { answers, ErrorCodes, refuse } from '#standin/answers';
import type { Player } from '#standin/Player';
import type { Asked } from '#standin/Router';
import { gamesOf } from '#standin/slots/slotGame';
import { MachineCheatService, ServerCheatService, UserCheatApi } from './cheatApis';

const savedState = 'Feature due';

/** The names of the rules that a cheat can make due. */
const rulesOf = ({ server }: Asked, machineId: string) =>
  (gamesOf(server).get(Number(machineId))?.rules ?? []).filter(({ every }) => every).map(({ name }) => name);

const writeState = ({ value }: { value: string }, player: Player) =>
  player.setNextOutcome('slotRule', (JSON.parse(value) as { dueRule?: string }).dueRule);

export default [
  answers(MachineCheatService, {
    getStatesAsync: ({ machineId }, _player, asked) => (rulesOf(asked, machineId).length ? [savedState] : []),
    getStateAsync: ({ machineId, name }, _player, asked) => {
      if (name !== savedState) refuse(ErrorCodes.NOT_FOUND, 'no such state');
      const stepValue = { machineId: Number(machineId), cheatValue: { dueRule: rulesOf(asked, machineId)[0] } };
      return { cheatSteps: [{ stepType: MachineCheatStepType.ApplyUserSave, stepValue }] };
    },
    updateStateAsync: writeState,
    updateSharedStateAsync: writeState,
  }),
  answers(ServerCheatService, {
    getServiceCheatsAsync: ({ machineId }, player, asked) => {
      // Whoever lists cheats is a tester, whose spins may carry cheats from then on.
      player.switchFeature(FeatureType.Cheaters);
      return rulesOf(asked, machineId).map((name) => ({ name, cheatType: CheatSupportedService.GameService }));
    },
    activateAsync: ({ name }, player) => player.setNextOutcome('slotRule', name),
  }),
  answers(UserCheatApi, {
    changeStateAsync: ({ userLevel, addUserBalance }, player) => {
      if (Number(userLevel) > 0) player.level = Number(userLevel);
      player.coins = Math.max(0, player.coins + Number(addUserBalance));
    },
    switchFeatureAsync: ({ feature, isOn }, player) =>
      player.switchFeature(
        FeatureTypeTools.tryParse(feature) ?? refuse(ErrorCodes.NOT_FOUND, 'no such feature'),
        isOn === 'true',
      ),
    removeUserAsync: (_fields, player, { server }) => {
      for (const type of CredentialTypeTools.members) server.accounts.detach(player, type);
    },
  }),
];
