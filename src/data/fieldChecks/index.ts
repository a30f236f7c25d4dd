export { checkEmail, checkNewPassword, checkPhoneNumber, type FieldCheck } from './fieldChecks';
