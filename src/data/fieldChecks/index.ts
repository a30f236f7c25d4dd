export {
  checkEmail,
  checkNewPassword,
  checkPhoneNumber,
  EMAIL_ADDRESS,
  type FieldCheck,
} from './fieldChecks';
