export { chooseNetwork } from './chooseNetwork';
