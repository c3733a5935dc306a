import { StandInServer } from '#standin/StandInServer';
import { openClient } from '#test/browser';
import { showToNewPlayers } from '#test/features/walk';
import type { Benchmark } from './benchmark';
import { measureVisitsAsync } from './measureVisits';

const benchmark: Benchmark = async () => {
  const server = new StandInServer();
  showToNewPlayers(server, 'Crafting');
  await using client = await openClient({ server });
  return await measureVisitsAsync(client, {
    way: ['CraftingTabButton', 'tabBtn'],
    wayBack: ['CraftingMainPageScreen', 'closeBtn'],
  });
};
export default benchmark;
