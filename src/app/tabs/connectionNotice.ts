export { ConnectionNotice } from '@/views/markets';
