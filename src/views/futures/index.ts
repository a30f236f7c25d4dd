export { PositionSymbolHeader } from './labels/PositionSymbolHeader';
export { PositionTagRow } from './labels/PositionTagRow';
export { PositionTitleRow } from './labels/PositionTitleRow';
export { marginModeWord, sideWord } from './labels/positionWords';
export { FuturesOrderCard } from './orders/FuturesOrderCard';
export { orderTexts, triggerOrderTexts } from './orders/orderTexts';
export { TriggerOrderCard } from './orders/TriggerOrderCard';
export { sendFuturesOrder } from './sending/sendFuturesOrder';
export { useCancelFuturesOrders } from './sending/useCancelFuturesOrders';
