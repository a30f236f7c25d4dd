export { identifyAt, type OutsideService, type OutsideSignIn } from './identifyAt';
export { readTelegramUser } from './telegram';
