import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';

export class GameRoomExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.GameRoom,
  feature: 'Game Room',
}) {}

export class GameRoomConfigurationException extends Error {}
export class GameRoomDynamicAssetsException extends Error {}
export class GameRoomPaymentPageException extends Error {}
