export { LiveStore } from './LiveStore';
export { fateOf, type OrderFate, type OrderNews, orderNews } from './orderNews';
export { privateList, usePolledLists } from './privateList';
export { useLiveValue } from './useLiveValue';
