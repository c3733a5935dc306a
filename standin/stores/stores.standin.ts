import { routes } from '../answers';
import { StandInStores, type StoreRequest } from './StandInStores';

export default routes({
  'POST /standin/store': ({ server, json }) => Response.json(StandInStores.of(server).answer(json as StoreRequest)),
  'POST /standin/approve-purchases': ({ server }) => StandInStores.of(server).approvePending(),
  'POST /standin/decline-purchases': ({ server }) => StandInStores.of(server).declinePending(),
});
