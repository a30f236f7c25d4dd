export { NewPasswordField } from './NewPasswordField';
export { type CaptchaFields, passCaptcha } from './passCaptcha';
export { requireCaptcha } from './requireCaptcha';
export { GoogleMark, TelegramMark } from './serviceMarks';
