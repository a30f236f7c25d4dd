export { checkEmail, checkNewPassword, checkPhoneNumber, EMAIL_PATTERN } from './fieldChecks';
export { signInAtService, type ThirdPartyService } from './signInAtService';
export { readTelegramUser } from './telegram';
