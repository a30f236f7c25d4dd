export { type CaptchaProof, passCaptcha } from './passCaptcha';
