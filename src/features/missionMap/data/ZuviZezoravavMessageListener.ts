import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { string } from '#core/records/fields';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { ZuviZezoravavRuleUpdateEvent } from '../goalMessages';
import { ZuviZezoravavTaskAchievedEvent } from './missionMapMessages';

class RuleUpdatedMessage {
  laneId = string();
  ruleId = '';
  progress = 0;
}
class TaskAchievedMessage {
  milestoneId = string();
  taskId = string();
}

export class ZuviZezoravavMessageListener extends MessageListenerBase {
  private readonly events = inject(IEventAggregator);
  protected readonly onSubscribe = pushes({
    'Missions.RuleUpdated': [RuleUpdatedMessage, this.tellProgress],
    'Missions.TaskAchieved': [TaskAchievedMessage, this.tellAchievement],
  });

  private tellProgress(message: RuleUpdatedMessage) {
    this.events.sendMessage(new ZuviZezoravavRuleUpdateEvent(message, message.progress));
  }

  private tellAchievement({ milestoneId, taskId }: TaskAchievedMessage) {
    this.events.sendMessage(new ZuviZezoravavTaskAchievedEvent(milestoneId, taskId));
  }
}
