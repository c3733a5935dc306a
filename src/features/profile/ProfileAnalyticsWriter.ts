import { Reporter } from '#framework/services/eventstream/reporters/reporter';
import { Event } from '#net/eventstream/Event';

export enum ProfileScreenActionType {
  Edit = 'Edit',
  Showroom = 'Showroom',
  Friends = 'Friends',
}

export class ProfileAnalyticsWriter extends Reporter {
  profileAction(action: ProfileScreenActionType) {
    this.eventStream.write(new Event('profile_action', [['action', action]]));
  }

  editProfileNameError() {
    this.eventStream.write(new Event('edit_profile_name_error'));
  }

  editImageProfile() {
    this.eventStream.write(new Event('edit_image_profile'));
  }
}
