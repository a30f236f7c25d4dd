export { offerUpdate, updateCheck } from './offerUpdate';
