export { NOTICE_ROW_HEIGHT, NoticeRow, noticeTimeText } from './NoticeRow';
