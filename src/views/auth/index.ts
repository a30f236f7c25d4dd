export { NewPasswordField } from './NewPasswordField';
export { type CaptchaProof, passCaptcha } from './passCaptcha';
export { requireCaptcha } from './requireCaptcha';
export { GoogleMark, TelegramMark } from './serviceMarks';
