export { LiveStore } from './LiveStore';
export { useLiveValue } from './useLiveValue';
