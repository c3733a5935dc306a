import { scenesIn } from './contracts';
import { labelledPicture } from './labelledPicture';
import { placeholderPackage } from './placeholderPackage';
import { sheetName, sheetPng } from './sheet';

/** With this parameter in the page's address, the art shows the ids of nodes and the names of their states. */
const debugParameter = 'showIds';

/** Answers what is asked for under /assets/: manifests, scene packages and pictures. Nothing for anything else. */
export function answerAssetRequest(request: Request): Response | undefined {
  const { pathname } = new URL(request.url);
  if (!pathname.startsWith('/assets/')) return undefined;
  const parts = decodeURIComponent(pathname).split('/').filter(Boolean).slice(1);
  const file = parts.pop() ?? '';
  if (file === sheetName) return png(sheetPng());
  if (/\.(png|jpe?g|webp)$/i.test(file)) return png(labelledPicture([...parts, file].join('/')));
  if (file !== 'package.wbip' && file !== 'package-html5.json') return undefined;

  // Whatever stands before the resolution (a version, a host's folder) leads to the same art.
  const folders = parts.slice(parts.indexOf('640') + 1);
  const folder = folders.join('/');
  const scenes = scenesIn(folder);
  if (!scenes.size) return undefined;
  const bytes = placeholderPackage(folder, scenes, !!request.headers.get('referer')?.includes(debugParameter));
  if (file === 'package.wbip') return new Response(bytes);

  // All folders name one address, so that the browser fetches the sheet once.
  const sheet = { name: sheetName, type: 'image', url: '../'.repeat(folders.length) + sheetName };
  return Response.json({ packName: folder, assets: [sheet], sizeInfo: { sizeWBip: bytes.length } });
}

const png = (bytes: Uint8Array<ArrayBuffer>) => new Response(bytes, { headers: { 'content-type': 'image/png' } });
