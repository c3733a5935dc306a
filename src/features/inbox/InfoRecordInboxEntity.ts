import { FriendRequestResult } from '#framework/api/friends/FriendRequestResult';
import type { Answering, IInboxEntity } from './IInboxEntity';
import { InboxEntity } from './InboxEntity';

export interface InboxInfoRecord {
  readonly id: number | string;
  readonly title: string;
  readonly text?: string;
  readonly imageUrl?: string;
}

export interface IInfoRecordInboxEntity extends IInboxEntity {
  readonly info: InboxInfoRecord;
}

/** A notice, which the player only has to read. */
export abstract class InfoRecordInboxEntityBase extends InboxEntity implements IInfoRecordInboxEntity {
  constructor(readonly info: InboxInfoRecord) {
    super();
  }

  get id() {
    return this.info.id;
  }

  get title() {
    return this.info.title;
  }

  get text() {
    return this.info.text;
  }

  override get imageUrl() {
    return this.info.imageUrl;
  }

  override async handleAccept(...values: Answering) {
    await this.handleIgnore(...values);
    return new FriendRequestResult();
  }
}
export class InfoRecordInboxEntity extends InfoRecordInboxEntityBase {}
