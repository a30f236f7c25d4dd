export {
  checkEmail,
  checkNewPassword,
  checkPhoneNumber,
  EMAIL_ADDRESS,
  type FieldCheck,
} from './fieldChecks';
export { identifyAt, type OutsideService, type OutsideSignIn } from './identifyAt';
export { readTelegramUser } from './telegram';
