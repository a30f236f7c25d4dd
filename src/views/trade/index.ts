export { BookLevel } from './orderBook/BookLevel';
export { BookSide } from './orderBook/BookSide';
export type { BookSides } from './orderBook/BookSidesButton';
export { BuyShareBar } from './orderBook/BuyShareBar';
export { DepthStepButton } from './orderBook/DepthStepButton';
export { OrderBookColumn } from './orderBook/OrderBookColumn';
export { type DepthStep, useDepthStep } from './orderBook/useDepthStep';
export { explainOrderTypes } from './orderTypes/explainOrderTypes';
