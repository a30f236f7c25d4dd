export { type PrivateList, privateList, usePolledLists } from './privateList';
