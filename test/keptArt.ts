import { answerAssetRequest } from '#standin/art/answerAssetRequest';

type Kept = { readonly content: ArrayBuffer; readonly headers: Headers } | undefined;

const kept = new Map<string, Promise<Kept>>();

/** The placeholder art for clients without a screen. It follows from the address alone, so each file is drawn once. */
export async function keptArt(request: Request): Promise<Response | undefined> {
  const { url } = request;
  if (!kept.has(url)) kept.set(url, drawAsync(request));
  const art = await kept.get(url);
  return art && new Response(art.content, art);
}

async function drawAsync(request: Request): Promise<Kept> {
  const answer = answerAssetRequest(request);
  if (!answer) return undefined;
  const content = await answer.arrayBuffer();
  const { headers } = answer;
  // Nobody sees the pictures: their size stands at the beginning.
  return { headers, content: headers.get('content-type') === 'image/png' ? content.slice(0, 64) : content };
}
