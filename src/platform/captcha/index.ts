export { runGeetest } from './runGeetest';
export { runTurnstile } from './runTurnstile';
