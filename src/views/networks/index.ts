export { chooseNetwork } from './chooseNetwork';
export { NetworkList } from './NetworkList';
