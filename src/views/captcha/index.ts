export { type CaptchaProof, passCaptcha } from './passCaptcha';
export { requireCaptcha } from './requireCaptcha';
