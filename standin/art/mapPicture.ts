import { gradient, paint, sticker, toPng } from './svg';

// The layers of a landscape by the sea, from the sky to what stands right before the eye, and a sky of stars by itself.
// Each is stretched to its width.

const [width, height] = [1200, 640];

/** A wavy line from the left edge to the right one, closed along the lower edge. */
function hills(top: number, swing: number, count: number, fill: string) {
  const step = width / count;
  const waves = Array.from({ length: count }, (_none, index) => {
    const [x, up] = [index * step, index % 2 ? swing : -swing];
    return `Q${x + step / 2} ${top + up} ${x + step} ${top}`;
  });
  return `<path d="M0 ${top}${waves.join('')}V${height}H0Z" fill="${fill}"/>`;
}
const stickers = (of: readonly string[], y: number, size: number, offset = 60) =>
  of.map((name, index) => sticker(name, offset + (index * width) / of.length, y, size)).join('');

const layers: Readonly<Record<string, () => string>> = {
  sky: () => `${gradient('#4fb3ff', '#ffe3b0')}<rect width="${width}" height="${height}" fill="${paint('#4fb3ff', '#ffe3b0')}"/>
    ${sticker('sun', 930, 150, 110)}${stickers(['cloud', 'cloud', 'cloud', 'cloud'], 190, 120, 120)}`,
  background: () => `${gradient('#2f8fd6', '#1c5fa8')}
    <rect y="330" width="${width}" height="310" fill="${paint('#2f8fd6', '#1c5fa8')}"/>
    ${stickers(['mountain', 'volcano', 'snow capped mountain', 'mountain'], 300, 190, 150)}${hills(370, 26, 8, '#57a84a')}
    ${stickers(['sailboat', 'deciduous tree', 'evergreen tree', 'camping', 'evergreen tree', 'castle'], 360, 66)}`,
  foreground: () => `${gradient('#9be05a', '#4f9e3c')}${hills(420, 34, 6, paint('#9be05a', '#4f9e3c'))}
    <path d="M-20 520C120 400 260 400 390 440S620 540 720 470S900 380 1010 440S1150 520 1230 460" fill="none"
      stroke="#b98a4e" stroke-width="46"/>
    <path d="M-20 520C120 400 260 400 390 440S620 540 720 470S900 380 1010 440S1150 520 1230 460" fill="none"
      stroke="#f0d49a" stroke-width="34" stroke-dasharray="42 16"/>
    ${stickers(['sunflower', 'rock', 'tulip', 'blossom', 'mushroom', 'rock'], 590, 60, 90)}`,
  space: () => `${gradient('#14103f', '#4a2382')}
    <rect width="${width}" height="${height}" fill="${paint('#14103f', '#4a2382')}"/>
    ${Array.from({ length: 150 }, (_none, star) => {
      const [x, y] = [(star * 397) % width, (star * 211 + star * star * 7) % height];
      return `<circle cx="${x}" cy="${y}" r="${1 + (star % 3)}" fill="#fff" opacity="${0.3 + (star % 4) * 0.15}"/>`;
    }).join('')}`,
  front: () => stickers(['palm tree', 'hibiscus', 'cactus', 'hibiscus', 'palm tree'], 620, 120, 40),
};

export function mapPicture(name: string): Uint8Array<ArrayBuffer> | undefined {
  const layer = layers[name];
  return layer && toPng(layer(), width, height);
}
