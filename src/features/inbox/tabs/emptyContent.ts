import { CredentialType } from '#framework/enums/CredentialType';
import type { IGameSession } from '#framework/services/session/IGameSession';
import { InboxContent } from '../inboxRecords';

/** What a tab shows that has nobody to list. A player without a social network is invited to connect one. */
export const emptyContentOf = (session: IGameSession, content: InboxContent) =>
  session.authenticationState === CredentialType.SocialNetwork ? content : InboxContent.FbConnect;
