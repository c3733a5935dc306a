import { Signal } from '#core/signals/Signal';

export class ExperienceController {
  readonly experienceChanged = new Signal<[experience: number]>();
  private experience = 0;

  get currentExperience() {
    return this.experience;
  }

  update(experience: number) {
    if (experience === this.experience) return;
    this.experience = experience;
    this.experienceChanged.emit(experience);
  }
}
