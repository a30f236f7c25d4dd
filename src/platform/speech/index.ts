export { initPushTtsHandler, isPushVoiceOn, setPushVoice, speakNotification } from './pushVoice';
export { speak } from './speak';
