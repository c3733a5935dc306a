import { WebSocket } from 'ws';
import { CoreModule } from '#core/CoreModule';
import { LifetimeScope } from '#core/di/LifetimeScope';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { string } from '#core/records/fields';
import { NetworkStatusMonitor } from '#framework/services/connection/NetworkStatusMonitor';
import { VarnicaDeviceInfo } from '#framework/services/device/VarnicaDeviceInfo';
import { MessagingModule } from '#framework/services/messaging/MessagingModule';
import { type HostSocket, WebSocketHost } from '#net/realtime/transport/WebSocketHost';
import { ServerModules, type Target } from '../serverModules';

export class NumberedPush {
  number = 0;
  text = string();
}

/** Real sockets, as a browser has them. */
export const nodeSockets = (reroute = (url: string) => url) =>
  new WebSocketHost((url) => new WebSocket(reroute(url)) as unknown as HostSocket);

/** A container with as little as messaging needs; nobody is signed in yet. Benchmarks use it too. */
export const realtimeScope = (target: Target, sockets: WebSocketHost) =>
  new LifetimeScope('root', (builder) => {
    builder.registerModule(new CoreModule()).registerModule(new ServerModules(target));
    builder.registerType(NetworkStatusMonitor).singleInstance();
    builder.registerType(VarnicaDeviceInfo).as(IVarnicaDeviceInfo);
    builder.registerInstance(sockets);
    builder.registerModule(new MessagingModule());
  });

/** Counts what went wrong with pushes that were numbered from 0. */
export class Tally {
  received = 0;
  doubled = 0;
  outOfOrder = 0;
  overlapping = 0;
  private readonly seen: Uint8Array;
  private last = -1;
  private isHandling = false;

  constructor(readonly count: number) {
    this.seen = new Uint8Array(count);
  }

  get faults() {
    const { doubled, outOfOrder, overlapping } = this;
    return { lost: this.count - this.received, doubled, outOfOrder, overlapping };
  }

  readonly handleAsync = async ({ number }: NumberedPush) => {
    if (this.isHandling) this.overlapping++;
    this.isHandling = true;
    await Promise.resolve();
    if (this.seen[number]) this.doubled++;
    else this.received++;
    if (number < this.last) this.outOfOrder++;
    this.seen[number] = 1;
    this.last = number;
    this.isHandling = false;
  };
}
export const noFaults = { lost: 0, doubled: 0, outOfOrder: 0, overlapping: 0 };
