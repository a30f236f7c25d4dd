// A separate file, so that `MainPage` can load the notice without the rest of `@/views/markets`.
export { ConnectionNotice } from '@/views/markets';
