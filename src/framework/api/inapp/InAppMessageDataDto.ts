import { enumOf, json, list, string } from '#core/records/fields';
import { MessageAction, MessageActionTools } from '../../enums/MessageAction';
import { MessageType, MessageTypeTools } from '../../enums/MessageType';
import { InAppActionDto } from './InAppActionChoices';

/** A text that is placed on a message. */
export class InAppLabel {
  constructor(
    public text = string(),
    public style = json(),
    public align = json(),
    public coordinates = json(),
  ) {}
}

/** What one in-app message shows and does. */
export class InAppMessageDataDto {
  url = string();
  adaptiveVideoUrl = string();
  actionData = string();
  finePrint = string();
  timerText = string();
  upgradeVersionText = string();
  imageUrl = string();
  pollId = string();
  background = string();
  title = string();
  /** The text of the button that calls to action. */
  ctaText = string();
  actions = list(InAppActionDto);
  labels = list(InAppLabel);
  hideReplayIcon = false;
  loopVideo = false;
  showEliteRibbon = false;
  showGameIndication = false;
  showTime = 0;
  showTimer = false;
  withoutCloseButton = false;
  rotation = 0;
  group = 0;
  action = enumOf(MessageActionTools, MessageAction.None);
  type = enumOf(MessageTypeTools, MessageType.Unknown);

  get isTimerEnabled() {
    return this.showTimer;
  }
}
