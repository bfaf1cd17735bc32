/** How far a file task has come. "stoped" is written so on every device. */
export type TaskState = 'pending' | 'waiting' | 'running' | 'paused' | 'stoped' | 'finished' | 'failed' | 'unknown';
