export { rememberedQuery } from './rememberedQuery';
