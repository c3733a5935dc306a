import { gradient, paint, sticker, toPng } from './svg';

const width = 216;
const height = 240;

/** What grows beside the trail, with the colours of the ground. */
const grounds: Readonly<Record<string, readonly [light: string, dark: string, beside: readonly string[]]>> = {
  meadow: ['#9be05a', '#7bc943', ['sunflower', 'tulip', 'rock', 'blossom']],
  forest: ['#7bc943', '#4f9e3c', ['evergreen tree', 'deciduous tree', 'mushroom', 'evergreen tree']],
  lake: ['#4f9e3c', '#9be05a', ['palm tree', 'lotus', 'rock', 'deciduous tree']],
};

/** A piece of ground with a path through it. Pieces fit on each other in any order. */
export function trailPicture(name: string): Uint8Array<ArrayBuffer> | undefined {
  const ground = grounds[name];
  if (!ground) return undefined;
  const [light, dark, [first = '', second = '', third = '', fourth = '']] = ground;
  const path = (stroke: string, breadth: number) =>
    `<path d="M108 -20V0C150 60 66 180 108 240V260" fill="none" stroke="${stroke}" stroke-width="${breadth}"/>`;
  return toPng(
    `${gradient(light, dark)}<rect width="${width}" height="${height}" fill="${paint(light, dark)}"/>
    ${path('#b98a4e', 84)}${path('#e8c98a', 72)}
    ${sticker(first, 28, 50, 56)}${sticker(second, 190, 92, 58)}${sticker(third, 26, 160, 46)}${sticker(fourth, 188, 204, 52)}`,
    width,
    height,
  );
}
