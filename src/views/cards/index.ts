export { CardFace } from './CardFace';
export { CARD_TOUR, CardTabLabel } from './CardTabLabel';
export { NetworkLogo } from './NetworkLogo';
export { usdt } from './usdt';
