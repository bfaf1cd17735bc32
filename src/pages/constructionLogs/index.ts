export { siteRecords as constructionLogs } from '#/pages/siteRecords';
