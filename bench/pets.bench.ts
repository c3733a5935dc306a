import { openClient } from '#test/browser';
import type { Benchmark } from './benchmark';
import { measureVisitsAsync } from './measureVisits';

const benchmark: Benchmark = async () => {
  await using client = await openClient();
  return await measureVisitsAsync(client, { way: ['PetTabButton', 'tabBtn'], wayBack: ['PetMainPage', 'closeBtn'] });
};
export default benchmark;
