export { LiveStore } from './LiveStore';
export { privateList, usePolledLists } from './privateList';
export { useLiveValue } from './useLiveValue';
