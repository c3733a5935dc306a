import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IFriendInvites, IPendingInvitesManager } from '../common/bottomPanel/inboxSources';
import { INewMedalPopupProvider, IUserAvatarProvider } from '../common/bottomPanel/profile';
import { ITabButtonFactory, tabButtonFactory, UserCenterTabButtonType } from '../common/bottomPanel/tabButtons';
import { ILegacyPointsController } from '../common/bottomPanel/userCenter';
import { FriendInvites, PendingInvitesManager } from './friends/invites';
import { LegacyPointsController } from './LegacyPointsController';
import { NewMedalPopupProvider } from './NewMedalPopupProvider';
import { ProfileAnalyticsWriter } from './ProfileAnalyticsWriter';
import { ProfileGate } from './ProfileGate';
import { ProfileLauncher } from './ProfileLauncher';
import { ProfileService } from './ProfileService';
import { UserAvatarProvider } from './UserAvatarProvider';
import { UserProfileApi } from './UserProfileApi';

class ProfileTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.Profile,
  ProfileGate,
  async () => (await import('./ProfileTabButtonController')).ProfileTabButtonController,
) {}

export class ProfileModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(UserProfileApi).singleInstance();
    builder.registerType(ProfileService).singleInstance();
    builder.registerType(ProfileAnalyticsWriter).singleInstance();
    builder.registerType(ProfileGate).singleInstance();
    builder.registerType(ProfileLauncher).singleInstance().autoActivate();
    builder.registerType(ProfileTabButtonFactory).as(ITabButtonFactory);
    builder.registerType(UserAvatarProvider).as(IUserAvatarProvider);
    builder.registerType(LegacyPointsController).as(ILegacyPointsController).singleInstance();
    builder.registerType(NewMedalPopupProvider).as(INewMedalPopupProvider);
    builder.registerType(FriendInvites).as(IFriendInvites).singleInstance();
    builder.registerType(PendingInvitesManager).as(IPendingInvitesManager).singleInstance();
  }
}
