import { BarChart, LineChart, PieChart } from 'echarts/charts';
import { AriaComponent, GridComponent, LegendComponent, TooltipComponent } from 'echarts/components';
import { type ECharts, init, use } from 'echarts/core';
import { CanvasRenderer } from 'echarts/renderers';

use([AriaComponent, BarChart, CanvasRenderer, GridComponent, LegendComponent, LineChart, PieChart, TooltipComponent]);

/** A chart that keeps the size of its element. */
export function drawIn(element: HTMLElement): ECharts {
  const chart = init(element, undefined, { locale: 'ZH' });
  new ResizeObserver(() => element.clientWidth && chart.resize()).observe(element);
  return chart;
}
