import { routes, type StandInPart, textsIn } from '#standin/answers';
import type { StandInServer } from '#standin/StandInServer';
import type { DynamicAssetItemType } from './DynamicAssetPackDto';

/** By name. In the data, a text that begins with "/assets/" becomes an address of this server. */
type Items = Readonly<Record<string, readonly [type: keyof typeof DynamicAssetItemType, data: unknown]>>;

const packsOf = new WeakMap<StandInServer, Map<string, Items>>();

/** Publishes items under a key: `assetPack('Maze', { Art_Logo: ['Image', '/assets/Maze/logo.png'] })`. */
export const assetPack =
  (key: string | number, items: Items): StandInPart =>
  (server) => {
    const packs = packsOf.get(server) ?? new Map<string, Items>();
    packsOf.set(server, packs.set(String(key), { ...packs.get(String(key)), ...items }));
  };

/** A configuration table, from records that all have the same fields: `Config_Levels: configTable([{ level: 1 }])`. */
export const configTable = (rows: readonly Readonly<Record<string, string | number | boolean>>[]) => {
  const keys = Object.keys(rows[0] ?? {});
  return ['Object', { keys, values: rows.map((row) => keys.map((key) => String(row[key]))) }] as const;
};

/** An art object: `Art_Tutorial: artItems({ page1: '/assets/Maze/world-map.png' })`. */
export const artItems = (items: object) => ['Object', { items }] as const;

export default routes({
  // One answer serves as list and as meta records.
  'GET /api/assets': ({ server, url }) => {
    const packs = textsIn(url.searchParams.get('keys') ?? '').flatMap((id) => {
      const items = packsOf.get(server)?.get(id);
      if (!items) return [];
      return {
        id,
        name: id,
        version: '1',
        data: Object.entries(items).map(([name, [type, data]]) => ({ name, type, data })),
      };
    });
    return JSON.parse(JSON.stringify(packs).replaceAll('"/assets/', `"${url.origin}/assets/`)) as object;
  },
});
