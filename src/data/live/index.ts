export { LiveStore } from './LiveStore';
export { type PrivateList, privateList, usePolledLists } from './privateList';
export { useLiveValue } from './useLiveValue';
