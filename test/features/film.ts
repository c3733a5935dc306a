import type { Playable } from '#standin/features';
import { Film } from '../film';
import { playEachAsync } from '../sheets';
import { featuresCalled, openFeatureInBrowser } from './browserFeature';

// `npm run film:features -- Palace` films the way of this feature, `-- palace` those of all whose names hold the word.

/** So many milliseconds the film goes on after each step. */
const rest = 1500;

async function filmAsync(feature: Playable) {
  const film = new Film(feature.name);
  await using client = await openFeatureInBrowser(feature, { clock: film, viewport: { width: 640, height: 360 } });
  await film.recordAsync(client, async () => {
    await film.beginSceneAsync('way');
    await client.walkAsync(async (caption) => {
      film.note(caption);
      await film.passAsync(rest);
    });
  });
}

await playEachAsync(featuresCalled(process.argv.slice(2)), filmAsync);
