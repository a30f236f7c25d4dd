export * from './Decimal';
