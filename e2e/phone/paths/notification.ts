import { person, phone } from '../person';

/** A notification opens the client and the bill that it is about. */
export const notification = async () => {
  const mobile = {
    type: 'QualityDetailPage',
    moduleCode: 'Tellan_Integration_Quality_Manage_For_Mobile',
    item: { value: { id: 20001, inspectionType: 'inspection' } },
  };
  person.close();
  phone.tapNotification({ messageType: 'NOTIFICATION', deptId: '2001', link: JSON.stringify({ mobile }) });
  await person.reopen();
  await person.sees('问题整改');
  await person.goBack();
};
