import { StandInServer } from '#standin/StandInServer';
import { openClient } from '#test/browser';
import { showToNewPlayers } from '#test/features/walk';
import type { Benchmark } from './benchmark';
import { measureVisitsAsync } from './measureVisits';

const benchmark: Benchmark = async () => {
  const server = new StandInServer();
  showToNewPlayers(server, 'Palace');
  await using client = await openClient({ server });
  return await measureVisitsAsync(client, {
    way: ['PalaceTabButton', 'tabBtn'],
    wayBack: ['PalaceMainScene', 'closeBtn'],
  });
};
export default benchmark;
