export { NOTICE_ROW_HEIGHT, NoticeRow, noticeTime } from './NoticeRow';
