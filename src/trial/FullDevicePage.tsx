/*
 * Fetches up to thirty bills of the current project and saves numbered copies of them until the
 * requested count is reached. The photo data is written before the first bill, and the page then
 * shows "full" or the text of the error.
 */
import { useEffect, useState } from 'react';
import { storage } from '#/core/session';
import { BillStore, type ListedBill } from '#/offline/bills/downloads/BillStore';
import { OfflineBillData } from '#/offline/dataFolders';
import { getData } from '#/transport/rest';
import { AppText } from '#/widgets/AppText';

const fill = async (count: number): Promise<void> => {
  const list = `/quality/${storage.loadProject()}/qualityInventory/all?page=0&size=30`;
  const content = (await getData<{ content: ListedBill[] }>(list))?.data?.content ?? [];
  // Without a folder for their photos, the bills would count as lost.
  await OfflineBillData().saveData('photos', null);
  const store = new BillStore();
  const save = (_: unknown, index: number) => {
    // With thirty fetched bills, index 31 copies content[1] under the id "931", dated 31 minutes
    // back.
    const bill = { ...content[index % content.length], id: `9${index}`, updateTime: Date.now() - index * 60_000 };
    return store.save('quality', bill, []);
  };
  await Promise.all(Array.from({ length: count }, save));
};

/** Stores bills on the device for the current user: "/?page=FullDevicePage&bills=3000". */
export default function FullDevicePage() {
  const [state, setState] = useState('');
  useEffect(() => {
    // Without the parameter, Number(null) is 0, so no bill is saved.
    const count = Number(new URLSearchParams(globalThis.location.search).get('bills'));
    fill(count).then(
      () => setState('full'),
      (error) => setState(String(error)),
    );
  }, []);
  return <AppText>{state}</AppText>;
}
