import { nullable, string } from '#core/records/fields';

export class TutorialStepConfig {
  sequence = nullable(Number);
  tutorialType = string();
  trigger = string();
  action = string();
  initialAction = string();
}
