export { startDomainFailover } from './startDomainFailover';
