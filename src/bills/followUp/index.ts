/** The pages on which somebody answers a record: its fields, the record itself, and the buttons that end the step. */
export { BillFollowUpPage, type FollowUpPageProps } from './BillFollowUpPage';
