import { routes } from './answers';
import { answerAssetRequest } from './art/answerAssetRequest';

export default routes({
  // Clients look for optional files and live without them, so a missing one is not listed as unanswered.
  'GET /assets/{+path}': ({ request }) => answerAssetRequest(request) ?? new Response(null, { status: 404 }),
});
