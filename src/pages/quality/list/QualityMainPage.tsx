/*
 * Shows the bills of one type for one checkpoint, in tabs by state. The checkpoint serves twice:
 * it narrows the lists, and as `begin` it goes to the surrounding page.
 */
import { useState } from 'react';
import { BillStateTabs } from '#/bills/list';
import { BillsPage } from '#/bills/pages';
import type { Navigator } from '#/core/session';
import type { CheckpointParams } from '../module/CheckpointTab';
import { type QualityModuleType, qualityModules } from '../module/modules';
import { quality } from '../settings/quality';

interface Props {
  navigation: Navigator;
  route: { params: CheckpointParams & { title?: string; type: QualityModuleType } };
}

/** The bills about one checkpoint. */
export default function QualityMainPage({ navigation, route }: Props) {
  // Everything besides the title and type counts as the checkpoint, so a further route parameter
  // would also end up in `begin`.
  const { title, type, ...checkpoint } = route.params;
  const { tabs, ...module } = qualityModules[type];
  // Kept from the first render, so the tabs see the same object each time.
  const [filterInfo] = useState(module.filterInfo);
  return (
    <BillsPage feature={quality} {...{ navigation, title, type }} begin={checkpoint}>
      <BillStateTabs
        feature={quality}
        {...{ tabs, filterInfo }}
        inspectionType={type}
        checkpointId={checkpoint.qualityCheckpointId}
        checkpointName={checkpoint.qualityCheckpointName}
      />
    </BillsPage>
  );
}
