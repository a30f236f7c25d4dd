export { CARD_TOUR, CardTabLabel } from './CardTabLabel';
