/** The bottom panel is ready, so a player who is to leave an e-mail address may be asked now. */
export class RegistrationRequestEvent {}
