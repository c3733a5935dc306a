import { routes } from './answers';
import clip from './art/clip.webm?inline';

const bytes = Buffer.from(clip.split(',')[1]!, 'base64');
const answer = () => new Response(bytes, { headers: { 'content-type': 'video/webm' } });

// Every video is the same short clip. Browsers go by its content, not by the ending of its address.
export default routes({
  'GET /assets/{+path}.mp4': answer,
  'GET /assets/{+path}.webm': answer,
  'GET /api/remote-assets/{+path}.mp4': answer,
});
