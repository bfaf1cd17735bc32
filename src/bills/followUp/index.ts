/** The pages for the steps after a bill's creation: the fields, the bill itself, and the buttons that end the step. */
export { BillFollowUpPage, type FollowUpPageProps } from './BillFollowUpPage';
