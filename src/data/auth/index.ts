export { checkEmail, checkNewPassword, checkPhoneNumber, EMAIL_ADDRESS } from './fieldChecks';
export { identifyAt, type OutsideService } from './identifyAt';
export { readTelegramUser } from './telegram';
