/** The routes that server-configured machines share. A machine may have further ones of its own. */
export const MaasRoutes = {
  SPIN: 'spin',
  FREE_SPIN: 'freeSpin',
  RE_SPIN: 'reSpin',
  POWER_PLAY_SPIN: 'powerPlaySpin',
} as const;

/** The key of the GUID of a classic spin. */
export const SPIN_ROUTE = MaasRoutes.SPIN;

/** Where a machine's routes begin on the machine service. */
export const machinePathOf = (machineId: number) => `machines/${machineId}`;

/** Names the route of the next request from outside the machine, as power play does. */
export class MaasUpdateRouteEvent {
  constructor(readonly route: string) {}
}
