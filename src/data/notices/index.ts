export { type Notice, readNoticePage } from './Notice';
export { fetchNotice, newestNoticesQuery, noticePagesQuery } from './noticeQueries';
