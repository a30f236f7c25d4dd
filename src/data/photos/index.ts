export { choosePhoto, photoOfSameUser } from './choosePhoto';
export { type PhotoLimits, redrawPhoto } from './redrawPhoto';
