import { answerAssetRequest } from '#standin/art/answerAssetRequest';
import { withBlankPictures } from '#standin/art/svg';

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
  const answer = withBlankPictures(() => answerAssetRequest(request));
  return answer && { headers: answer.headers, content: await answer.arrayBuffer() };
}
