export type { BookSides } from './orderBook/BookSidesButton';
export { BuyShareBar } from './orderBook/BuyShareBar';
export { type DepthStep, DepthStepButton, useDepthStep } from './orderBook/DepthStepButton';
export { OrderBookColumn } from './orderBook/OrderBookColumn';
export { OrderBookTable } from './orderBook/OrderBookTable';
export { explainOrderTypes } from './orderTypes/explainOrderTypes';
export { AccountTabs } from './page/AccountTabs';
export { SymbolBar } from './page/SymbolBar';
export { useFilledPrice } from './priceField/useFilledPrice';
