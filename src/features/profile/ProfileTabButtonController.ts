import { IUserProfileDataProvider } from '#app/services/UserProfileDataProvider';
import { ui } from '#app/ui/controls/ui';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { UserProfileInfoChange } from '#framework/api/account/UserProfileInfoChange';
import { BottomPanelTabButtonUiControl } from '../common/bottomPanel/BottomPanelTabButtonUiControl';
import { IUserAvatarProvider, OpenProfileEvent } from '../common/bottomPanel/profile';
import { tabButton } from '../common/bottomPanel/TabButtonControllerBase';
import { profileTabButton } from './Profile.scene';
import { ProfileGate } from './ProfileGate';
import { ProfileService } from './ProfileService';

export class ProfileTabButtonUiControl extends ui(BottomPanelTabButtonUiControl, profileTabButton) {}

export class ProfileTabButtonController extends tabButton({ view: ProfileTabButtonUiControl, gate: ProfileGate }) {
  override readonly handle = handles(
    this,
    on(UserProfileInfoChange, () => this.setButtonStateInternalAsync()),
  );
  private readonly service = inject(ProfileService);
  private readonly dataProvider = inject(IUserProfileDataProvider);
  private readonly avatarProvider = this.owns(inject(IUserAvatarProvider));

  protected override onRun() {
    super.onRun();
    this.runAndForget(this.service.loadAsync(), 'Could not read the profile');
  }

  protected override async setButtonStateAsync() {
    this.view.setStateReady();
    const { avatarId, userSnId } = this.dataProvider.userProfileInfo;
    await this.avatarProvider.addSmallAvatar(this.view.nodes.avatarHolder, avatarId, userSnId, this.disposeToken);
  }

  protected onTabButtonClicked() {
    this.events.sendMessage(new OpenProfileEvent());
  }
}
