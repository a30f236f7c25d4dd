export { choosePhoto } from './choosePhoto';
export { type PhotoLimits, redrawPhoto } from './redrawPhoto';
