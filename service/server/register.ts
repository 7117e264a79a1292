import { notFound } from './handler'

/** Records of one kind, numbered as they come. */
export class Register<Kept extends { id: string }> {
  private readonly records = new Map<string, Kept>()

  constructor(private readonly prefix: string) {}

  add(record: Omit<Kept, 'id'>) {
    const kept = { ...record, id: `${this.prefix}${10_001 + this.records.size}` } as Kept
    this.records.set(kept.id, kept)
    return kept
  }

  get(id: string) {
    return this.records.get(id) ?? notFound()
  }

  values() {
    return [...this.records.values()]
  }
}
